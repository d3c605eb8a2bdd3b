/*
 * Runs one attack as a chain of steps, each of which starts the next through a callback, a delay
 * or a coroutine. InitPopup gets a target, SetTarget loads its island, and SailIn lets the player
 * choose a building. The choice is booked, and the answer drives the shot, the hit or shield, and
 * the summary, whose closing closes the view. A second path leads through the header's buttons to
 * the list of other targets. A choice there starts SailOn, which closes this view once the next
 * one is queued. The steps share _targetData, and the canvas group blocks input between them.
 */
using System.Collections;
using Vexo;
using Vexo.App;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Feature.Location.AttackListPopup;
using static Feature.Location.SummaryView;
using static Vexo.App.HttpAPICommands;

namespace Feature.Location;

/// <summary>An attack. The player sees another player's village, chooses a building, fires at it and sees what they have won.</summary>
public sealed class AttackExperienceView : RaidView
{
    const string _className = nameof(AttackExperienceView);
    const string ATTACK_CUTSCENE_TRIGGER = "CutScene";
    const string HIT_01 = "Hit01";
    const string HIT_02 = "Hit02";
    const string HIT_03 = "Hit03";
    const string ATTACK = "Attack";
    const string SHIELD = "Shield";
    const string RIGHT = "Right";
    const string LEFT = "Left";
    const string SUMMARY_INTRO_SHIELD_ANIMATION = "AttackExperience_Shield_SummaryIntro";
    const string SUMMARY_INTRO_ATTACK_ANIMATION = "AttackExperience_SummaryIntro";
    const float IntroDelay = 1;
    const float ChooseDelay = 1;
    const float LaunchDelay = 0.2f;
    const float SummaryLead = 1.5f;
    const float ShieldToMiddleSeconds = 0.6f;
    const float ChangeTargetDelay = 1.5f;

    AttackHeaderView _attackHeaderView = null!;
    LocationLoader _locationLoader = null!;
    Animator _locationAnimator = null!;
    Animator _attackExperienceAnimator = null!;
    Cannon _cannon = null!;
    SceneObject _targetHitPrefab = null!;
    Animator _shieldExperienceAnimator = null!;
    Transform _shieldEmblem = null!;
    Label _shieldWinAmountText = null!;
    Animator _summaryAnimator = null!;
    AttackSummaryView _attackSummaryView = null!;
    CanvasGroup _canvasGroup = null!;
    AutoAttackController _autoAttackController = null!;
    Label _debugText = null!;

    /// <summary>
    /// Not null from the first press of a header button until the list has ended or failed to load.
    /// This is how a later press is known to mean a change of tab.
    /// </summary>
    ShowAttackListPopupCommand? _showAttackListPopupCommand;
    TargetData _targetData = new();
    /// <summary>
    /// The world position of the chosen building. The cannon aims at it, and ShowShield needs it
    /// again after the answer has come.
    /// </summary>
    Vector3 _aimedAt;
    /// <summary>
    /// Set by SailOn for a choice of any kind in the list, so also for a friend or a random player.
    /// </summary>
    bool _isRevengeSequence;
    bool _wasListOpened;

    /// <summary>
    /// Static, so that the list can listen without a reference to this view. The list subscribes in
    /// InitPopup and unsubscribes in DestroyPopup.
    /// </summary>
    public static event Action<PanelType>? OnTransitionBetweenPanelsEvent;

    /// <summary>Raised when the player can choose a building.</summary>
    public static event Action? OnShowingAttackViewEvent;
    public static event Action? OnLocationInteractedEvent;
    public static event Action? OnLocationAttackSummaryClosingEvent;

    /// <summary>
    /// Both parts are needed: another attack view may be queued without a choice in the list, and
    /// after a choice the next view may not be queued yet.
    /// </summary>
    protected override bool LeadsToNextRaid => _isRevengeSequence && IsNextViewQueued;

    protected override string BookingFailureText => "Error 'OnReceivedAttackedBuildingData', ex -> ";

    Location Island => _locationLoader.GetLocation()!;

    /// <summary>
    /// A count of 1 is not enough. Only a second pending popup with this view's name counts as the
    /// next attack.
    /// </summary>
    bool IsNextViewQueued => PopupManager.Instance.CountPendingPopupsByName(popupName) > 1;

    /// <summary>
    /// With a TargetData, as passed by AttackSelectedTargetCommand, the attack starts at once. With
    /// any other data, null included, a random target is fetched first. In the direct case a
    /// failure in SetTarget is caught here and ends in OnErrorHandler.
    /// </summary>
    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (popupData is not TargetData chosen)
            FetchTarget<TargetData>(GET_ATTACK_RANDOM_TARGET, SetTarget);
        else if (!Guarded.Run(chosen, SetTarget))
            OnErrorHandler();
    }

    public override void ClosePopup()
    {
        ToggleUIInteraction(false);
        base.ClosePopup();
    }

    public override void DestroyPopup()
    {
        _locationLoader.OnLocationLoadedEvent -= OnLocationLoadedEventHandler;
        // The location is null if the view is destroyed before the island has loaded, for example
        // after an unusable target.
        _locationLoader.GetLocation()?.UnRegisterFromLocationClickedEvent(OnLocationInteractedHandler);
        // The pattern also holds when there is no LocationController, so the location's UI is held
        // back only while a celebration is running.
        if (LocationController.Instance is not { IsCelebrating: true })
            VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent.Invoke();
        base.DestroyPopup();
    }

    void SetTarget(TargetData target)
    {
        // Checked before anything is stored, subscribed or started, so a rejected target leaves
        // nothing to undo. The target needs a level and at least one building of level 1 or
        // higher; buildings that are all at level 0 are refused.
        if (target.level is not { levelNumber: var level } || !target.buildings.Exists(building => building.level >= 1))
        {
            VexoLog.LogError($"{_className}: The target has no building to attack!");
            OnErrorHandler();
            return;
        }

        _targetData = target;
        _attackHeaderView.InitHeader(new(target, target.winnings?.stars ?? 0, target.attacks, OnAttackHeaderViewButtonAction));
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOffEvent.Invoke();
        PlayMusic(SoundController.AttackSequenceTheme);
        if (GameManager.IsDev())
            _debugText.Text = Describe(level);
        if (TutorialService.IsFtueRunning)
            TutorialService.ShowNextStep(TutorialService.FTUE_TUTORIAL);

        // Subscribed before the loading starts, so that an island which is available at once is
        // not missed.
        _locationLoader.OnLocationLoadedEvent += OnLocationLoadedEventHandler;
        _locationLoader.LoadLocation(level);

        // While the island is downloaded, the player sees the animation of a journey to it. Usually the animation is already running. For
        // an attack that is left over from an earlier session, it starts here.
        if (_locationLoader.GetLocation() == null)
            ExperiencesTransitionLoader.StartTransition();
    }

    static string Describe(int level) =>
        $"LocationId: {LocationLoader.GetLocationIdString(level)}\nLocation Name: {GameManager.GetLocationNameById(level)}";

    void OnLocationLoadedEventHandler()
    {
        // Removed on the first call, so that ShowIsland can't run twice and register the click
        // handler again. Removing it once more in DestroyPopup does no harm.
        _locationLoader.OnLocationLoadedEvent -= OnLocationLoadedEventHandler;
        if (!Guarded.Run(this, static view => view.ShowIsland()))
            OnErrorHandler();
    }

    void ShowIsland()
    {
        // The island gets its mode, buildings and click handler before the transition ends, so the
        // player doesn't see it unprepared. Its buttons stay off until SailIn has played the
        // intro.
        Island.SetLocationMode(LocationMode.Attack)
            .UpdateLocationData(new LocationData { buildings = _targetData.buildings })
            .RegisterToLocationClickedEvent(OnLocationInteractedHandler)
            .ToggleStructureButtonsInteraction(false);
        ExperiencesTransitionLoader.EndTransition();
        StartRoutine(SailIn());
    }

    IEnumerator SailIn()
    {
        yield return IntroDelay;
        _locationAnimator.SetTrigger(Vexo.Utils.RandomSign() > 0 ? RIGHT : LEFT);
        _attackHeaderView.ShowHeader();
        SoundManager.PlaySound("UserAvatarEffect");
        _attackExperienceAnimator.Object.SetActive(true);
        _attackExperienceAnimator.SetTrigger(START);

        yield return _attackExperienceAnimator.GetAnimationDuration("AttackExperience_ChooseTarget") + ChooseDelay;
        Island.ToggleStructureButtonsInteraction(true);
        // If the player has already opened the list during the intro, the automatic choice is not
        // started, as it could fire while they are still picking a target.
        if (!_wasListOpened)
            _autoAttackController.SetLocation(Island);
        Guarded.Each(OnShowingAttackViewEvent);
    }

    /// <summary>
    /// Locks all input before the attack is booked, so that one view can't book two attacks. The
    /// lock also tells OpenList that a list which is still loading comes too late.
    /// </summary>
    void OnLocationInteractedHandler(StructureBase structure)
    {
        _autoAttackController.CloseAutoSelection();
        Island.DisableStructuresButtons();
        ToggleUIInteraction(false);
        _aimedAt = structure.Rect.WorldCenter;
        _cannon.AimAt(_aimedAt);
        Guarded.Each(OnLocationInteractedEvent);

        // The list from which the target came decides the path and how the target is named: a
        // friend by guid, a revenge by the id of the earlier raid. A random target is sent with
        // the building's index alone.
        var index = structure.StructureIndex;
        (string Path, ConvertableObject Report) attack = _targetData.targetType switch
        {
            PanelType.Friends => (ATTACK_FRIEND_TARGET, new AttackLocationData { buildingIndex = index, targetGuid = _targetData.guid }),
            PanelType.Revenge => (REVENGE_ATTACK_TARGET, new AttackLocationData { buildingIndex = index, uniqueId = _targetData.uniqueId }),
            _ => (ATTACK_RANDOM_TARGET, new StamShtut { buildingIndex = index }),
        };
        Book<LocationBuildingAttackResponseData>(attack.Path, attack.Report, DataLayer.Instance.ResetAttacks, StartAttackAnimation);
    }

    /// <summary>
    /// Two timers run side by side from the start of the cutscene. If it lasts 2 seconds, the
    /// cannon fires after 0.2 and is given the remaining 1.8, so the shot ends just when
    /// OnFinishedStartAnimation shows its effect.
    /// </summary>
    void StartAttackAnimation(LocationBuildingAttackResponseData answer)
    {
        var seconds = _attackExperienceAnimator.GetAnimationDuration(LocationConstants.LOCATION_BUILDING_ATTACK_INTRO);
        _attackExperienceAnimator.SetTrigger(ATTACK_CUTSCENE_TRIGGER);
        Jobs.After(LaunchDelay, Launch, Object);
        Jobs.After(seconds, () => OnFinishedStartAnimation(answer), Object);

        void Launch()
        {
            SoundManager.PlaySound("AttackLaunch");
            _cannon.Fire(seconds - LaunchDelay);
        }
    }

    void OnFinishedStartAnimation(LocationBuildingAttackResponseData answer)
    {
        // Both branches start their effect and return how long to wait for the summary. For a hit,
        // the wait is shortened by SummaryLead: an effect of 4 seconds brings the summary after
        // 2.5, while it is still playing.
        var seconds = answer.isShieldUsed ? ShowShield(answer.vexoCoinsDelta) : Island.SetStructureAttacked(_targetHitPrefab) - SummaryLead;
        SoundManager.PlaySound(answer.isShieldUsed ? "AttackUnSuccessful" : "AttackSuccessful");
        _locationAnimator.SetTrigger(answer.isShieldUsed ? "Tremble" : "Quake");
        Jobs.After(seconds, () => OnFinishedAttackAnimation(answer), Object);
        Island.PlayAnticipationAnimation(answer.isShieldUsed);
    }

    static string GetRandomShieldAnimationTrigger() => Chance.Below(3) switch { 0 => HIT_01, 1 => HIT_02, _ => HIT_03 };

    // The shield appears where the shot lands. It then moves to the middle of the screen.
    float ShowShield(long coins)
    {
        _shieldWinAmountText.Text = $"{coins:N0}";
        _shieldExperienceAnimator.Object.SetActive(true);
        _shieldExperienceAnimator.SetTrigger(GetRandomShieldAnimationTrigger());
        // The start is set as a world position, but the movement is local. Zero is therefore the
        // origin of the emblem's parent, and the position has to be set before the tween begins.
        _shieldEmblem.Position = _aimedAt;
        _shieldEmblem.TweenLocalPosition(Vector3.Zero, ShieldToMiddleSeconds);
        return _shieldExperienceAnimator.GetAnimationDuration(LocationConstants.LOCATION_BUILDING_PROTECTED_1);
    }

    void OnFinishedAttackAnimation(LocationBuildingAttackResponseData answer)
    {
        var summary = _attackSummaryView.GetSummaryView();
        _attackHeaderView.HideHeader();
        // The data must be set before ToggleSummaryView(true), which starts the counting at once
        // and would only log an error without data. A blocked attack takes the same way, since its
        // answer carries coins too.
        _attackSummaryView.SetSummaryView(SummaryViewData.Of(_targetData, answer, _targetData.attacks, OnCloseSummaryPopup));
        summary.ToggleSummaryView(true);
        _summaryAnimator.SetTrigger(answer.isShieldUsed ? SHIELD : ATTACK);
        _autoAttackController.SetSummary(summary);

        var intro = answer.isShieldUsed ? SUMMARY_INTRO_SHIELD_ANIMATION : SUMMARY_INTRO_ATTACK_ANIMATION;
        // Input has been locked since the building was chosen. It returns only after the intro, so
        // a press can't end the counting before the summary is fully shown.
        Jobs.After(_summaryAnimator.GetAnimationDuration(intro), () => ToggleUIInteraction(true), Object);
        if (!TutorialService.IsFtueRunning)
            return;

        TutorialService.ShowNextStep(TutorialService.FTUE_TUTORIAL);
        MatchManager.Instance.BoardReset();
    }

    /// <summary>
    /// SummaryView calls this once for each summary. Input is locked again, so that nothing can be
    /// pressed during the outro, and the view closes after it.
    /// </summary>
    void OnCloseSummaryPopup()
    {
        Guarded.Each(OnLocationAttackSummaryClosingEvent);
        ToggleUIInteraction(false);
        UpdateCoinsAmount();
        _summaryAnimator.SetTrigger(END);
        Jobs.After(_summaryAnimator.GetAnimationDuration("AttackExperience_SummaryOutro"), ClosePopup, Object);
    }

    void ToggleUIInteraction(bool state)
    {
        // The summary's button has a switch of its own, which SetSummaryView turns off. Both are
        // set together, because enabling the group alone would leave that button dead.
        _canvasGroup.Interactable = state;
        _attackSummaryView.GetSummaryView().ToggleCloseButtonInteraction(state);
    }

    void OnAttackHeaderViewButtonAction(PanelType panel)
    {
        _wasListOpened = true;
        _autoAttackController.CloseAutoSelection();
        // The list is loaded only once. While the command is kept, a press just sends the wanted
        // tab to the list.
        if (_showAttackListPopupCommand != null)
        {
            OnTransitionBetweenPanelsEvent?.Invoke(panel);
            return;
        }

        _showAttackListPopupCommand = new ShowAttackListPopupCommand();
        _showAttackListPopupCommand
            .WithCommandCompletedCallback(loaded => OpenList(loaded, panel))
            .WithCommandFailedCallback(OnListEnded)
            .Execute();
    }

    void OpenList(GetPopupCommand.CommandPayload loaded, PanelType panel)
    {
        // Interactable is false if the player has chosen a building while the list was loading.
        if (IsDestroyed || !_canvasGroup.Interactable || loaded.LoadedPrefab?.Get<AttackListPopup>() is not { } template)
            return;

        var list = template.Instantiate(Transform);
        // The current target's guid keeps that player out of the list. OnErrorHandler is called if
        // fetching the newly chosen target fails, when SailOn would otherwise have no next view to
        // wait for.
        list.InitPopup(new AttackListPopupData(panel, _targetData.guid, OnErrorHandler));
        list.Transform.SiblingIndex = _attackHeaderView.Transform.SiblingIndex;
        list.OnSelectedAnotherTargetToAttackEvent += () => StartRoutine(SailOn());
        list.OnPopupEndEvent += (_, _) => OnListEnded();
    }

    void OnListEnded()
    {
        // Forgetting the command allows the list to be loaded again. The view may be gone by now,
        // and its header must not be touched then.
        _showAttackListPopupCommand = null;
        if (!IsDestroyed)
            _attackHeaderView.ResetButtons();
    }

    // This view stays open until the view of the next attack is queued. Otherwise the board would go on playing behind the transition's
    // animation.
    IEnumerator SailOn()
    {
        // Set before the wait, so that LeadsToNextRaid is already right when ClosePopup runs at
        // the end.
        _isRevengeSequence = true;
        ToggleUIInteraction(false);
        ExperiencesTransitionLoader.StartTransition();
        yield return ChangeTargetDelay;
        while (!IsNextViewQueued)
            yield return null;
        ClosePopup();
    }
}
