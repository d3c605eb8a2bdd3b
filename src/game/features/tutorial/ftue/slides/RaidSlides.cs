using Feature.Location;
using Vexo.UI;
using static Feature.FTUE.FTUEClientEvents;

namespace Feature.FTUE;

/// <summary>A step of the tutorial during an attack or a steal.</summary>
public abstract class RaidSlide : FTUESlide
{
    // A player who leaves the game during the tutorial is asked after the next login whether to skip the rest. But an interrupted raid
    // opens first, so the question would appear only after the raid, and cover a later step.
    public override bool CanBeSkipped => false;

    protected static PopupBase? Raid => PopupManager.Instance.CurrentPopup;
}

/// <summary>The player chooses a building to attack.</summary>
public sealed class FTUESlide_06 : RaidSlide
{
    const int PointedBuilding = 2;

    SceneObject _pointerObject = null!;
    Transform? _target;

    protected override bool IsDue => _target is not null;

    protected override void OnEnabled()
    {
        AttackExperienceView.OnShowingAttackViewEvent += OnShowingAttackView;
        AttackExperienceView.OnLocationInteractedEvent += OnLocationInteracted;
    }

    protected override void OnDisabled()
    {
        AttackExperienceView.OnShowingAttackViewEvent -= OnShowingAttackView;
        AttackExperienceView.OnLocationInteractedEvent -= OnLocationInteracted;
    }

    protected override void OnShown() => Impression(ATTACK, 6);

    protected override void Guide() => Point(_pointerObject, _target);

    void OnShowingAttackView() => _target = Raid.GetInChildren<Location.Location>()!.GetStructureByIndex(PointedBuilding).StarSource;

    void OnLocationInteracted()
    {
        Click(ATTACK, ATTACK_TARGET, 6);
        Hide();
    }
}

/// <summary>The player collects the coins of the attack.</summary>
public sealed class FTUESlide_07 : RaidSlide
{
    SceneObject _pointerObject = null!;
    VexoButton? _collectButton;

    protected override bool IsDue => _collectButton is { Interactable: true };

    protected override void OnEnabled() => AttackExperienceView.OnLocationAttackSummaryClosingEvent += OnSummaryClosing;

    protected override void OnDisabled() => AttackExperienceView.OnLocationAttackSummaryClosingEvent -= OnSummaryClosing;

    protected override void Prepare() => _collectButton = Raid.GetInChildren<SummaryView>()?.CloseButton;

    protected override void Guide() => Point(_pointerObject, _collectButton?.Transform);

    void OnSummaryClosing()
    {
        Click(ATTACK_SUMMARY, FORWARD, 7);
        Hide();
    }
}

/// <summary>The player opens three hiding places. The step ends only when the player has closed the summary.</summary>
public sealed class FTUESlide_10 : RaidSlide
{
    const float SecondsToLook = 1;

    SceneObject[] _pointersObjects = [];
    CanvasGroup _speech = null!;
    StealRewardContainer[] _targets = [];
    int _cupIndex;
    float _dueAt = float.MaxValue;

    protected override bool IsDue => Time.Now >= _dueAt;

    protected override void Prepare() => _speech.Alpha = 1;

    protected override void OnEnabled()
    {
        StealExperienceViewBase.OnShowingStealExperienceViewEvent += OnShowingSteal;
        StealExperienceViewBase.OnStealTargetClickedEvent += OnTargetClicked;
        StealExperienceViewBase.OnShowingStealExperienceViewSummaryEvent += OnShowingSummary;
        StealExperienceViewBase.OnClosingStealExperienceViewSummaryEvent += OnSummaryClosing;
    }

    protected override void OnDisabled()
    {
        StealExperienceViewBase.OnShowingStealExperienceViewEvent -= OnShowingSteal;
        StealExperienceViewBase.OnStealTargetClickedEvent -= OnTargetClicked;
        StealExperienceViewBase.OnShowingStealExperienceViewSummaryEvent -= OnShowingSummary;
        StealExperienceViewBase.OnClosingStealExperienceViewSummaryEvent -= OnSummaryClosing;
    }

    protected override void Guide()
    {
        for (var i = 0; i < _targets.Length; i++)
            Point(_pointersObjects[i], _targets[i].IsEnabled() ? _targets[i].Transform : null);
    }

    void OnShowingSteal()
    {
        Impression(STEAL, 10);
        _targets = [.. Raid.GetAllInChildren<StealRewardContainer>()];
        _dueAt = Time.Now + SecondsToLook;
    }

    // The speech bubble is hidden, because it would cover what is found in the lower hiding places.
    void OnTargetClicked(int index)
    {
        Click(STEAL, $"cup_{++_cupIndex}", 10);
        _speech.TweenAlpha(0, 0.2f);
    }

    void OnShowingSummary()
    {
        Impression(STEAL_SUMMARY, 11);
        (_targets, _dueAt) = ([], float.MaxValue);
        Board.BoardReset();
        FadeOut();
    }

    void OnSummaryClosing()
    {
        Click(STEAL_SUMMARY, FORWARD, 11);
        Hide();
    }
}
