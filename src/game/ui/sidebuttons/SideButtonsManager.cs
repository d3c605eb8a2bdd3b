/*
 * Keeps the placed buttons, their order and the room beside the board in step with the server's
 * settings. New features data rebuilds everything through InitSideButtons, while a level update
 * only adds what is missing through UpdateButtons. Both record each copy in _sideButtonsList,
 * which lookup, sorting, removal and MakeRoom all read. The two views have their own copies of the
 * buttons, and switching the group only shows one view and hides the other.
 */
using Feature.FeaturesButton;
using Vexo.App;
using Vexo.Services.Tutorial;
using static Vexo.App.AppDesignDataObjects;
using static Vexo.UI.SideButtonView;

namespace Vexo.UI;

/// <summary>
/// Shows the features' buttons beside the board and the village. A button is shown if the settings from the server list it, the player's
/// level is high enough and its <see cref="SideButtonBase.IsButtonActive"/> returns true.
/// </summary>
public sealed class SideButtonsManager : VexoMonoton<SideButtonsManager>
{
    const string _className = nameof(SideButtonsManager);

    /// <summary>
    /// Has one entry for each button that exists. A feature that is listed in both views has a
    /// separate entry, and a separate copy, for each.
    /// </summary>
    readonly List<SideButtonsOnGame> _sideButtonsList = [];
    SideButtonView _gamePlayView = null!;
    SideButtonView _locationView = null!;
    SceneObject _sideButtonContainerObject = null!;
    List<SideButtonsPrefabsObject> _buttonsPrefab = [];
    BoardRoom? _boardRoom;
    /// <summary>
    /// Set when features data arrives and cleared by a forced relogin. Until it is set, level
    /// updates create no buttons.
    /// </summary>
    bool _hasFeaturesData;
    ButtonsViewGroup _shownGroup;

    public enum ButtonsViewGroup { GameplayView, LocationView }

    protected override void Initialize()
    {
        VexoEventSystem.LocationEvents.OnShowLocationViewEvent += () => SetButtonGroup(ButtonsViewGroup.LocationView);
        VexoEventSystem.LocationEvents.OnHideLocationViewEvent += () => SetButtonGroup(ButtonsViewGroup.GameplayView);
        VexoEventSystem.AppEvents.ForceReloginEvent += OnForceRelogin;
        VexoEventSystem.DataEvents.LevelDataUpdate += UpdateButtons;
        FeaturesButtonsService.OnGetFeaturesData += InitSideButtons;
        // MakeRoom reserves nothing while the first tutorial runs, so it has to be called again
        // when a tutorial is completed.
        TutorialService.TutorialCompleteEvent += _ => MakeRoom();
        SetButtonGroup(ButtonsViewGroup.GameplayView);
    }

    /// <summary>Adds the buttons that are missing, and sorts all of them in the order that the server has sent.</summary>
    public void UpdateButtons()
    {
        if (!_hasFeaturesData)
            return;

        var design = GameManager.GetSideButtonsSettingsDesign();
        UpdateButtonsView(_gamePlayView, design.GamePlayView, nameof(ButtonsViewGroup.GameplayView));
        UpdateButtonsView(_locationView, design.LocationView, nameof(ButtonsViewGroup.LocationView));
        MakeRoom();
    }

    /// <summary>
    /// Returns the feature's button in the group's view. If <paramref name="group"/> is null, searches the view that the player sees.
    /// </summary>
    public SideButtonBase? GetButton(FeatureType type, ButtonsViewGroup? group = null)
    {
        var view = (group ?? _shownGroup) == ButtonsViewGroup.GameplayView ? _gamePlayView : _locationView;
        // If a feature has several buttons in the view, this returns the one that was placed
        // first.
        return _sideButtonsList.Find(placed => placed.sideButtonType == type && placed.view == view)?.sideButton;
    }

    public bool IsPlaced(SideButtonBase sideButton) => _sideButtonsList.Exists(placed => placed.sideButton == sideButton);

    public void RemoveButton(SideButtonBase sideButton)
    {
        // Destroys the holder and not just the button, so that no empty place stays in the layout.
        // Removing a button that isn't placed destroys nothing.
        if (_sideButtonsList.RemoveAll(placed => placed.sideButton == sideButton) > 0)
            sideButton.Holder.Object.Destroy();
        MakeRoom();
    }

    void MakeRoom(bool atOnce = false)
    {
        // During the first tutorial the buttons are hidden and need no room.
        var onBoard = _sideButtonsList.FindAll(placed => placed.view == _gamePlayView && !TutorialService.IsFtueRunning)
            .ConvertAll(placed => placed.containerType);
        // Only buttons in the gameplay view count, since only they lie beside the board. A button
        // in either column asks for the column margins: a single button on the right gives true
        // for the columns and false for the row.
        _boardRoom?.MakeWay(onBoard.Exists(place => place != ContainerType.Middle), onBoard.Contains(ContainerType.Middle), atOnce);
    }

    void InitSideButtons()
    {
        // UpdateButtons only adds, so buttons of features that are no longer open go away only by
        // clearing them all first.
        ClearButtons();
        _hasFeaturesData = true;
        UpdateButtons();
        // UpdateButtons has already called MakeRoom and may have started an animation. This call
        // stops it and sets the final margins at once.
        MakeRoom(atOnce: true);
    }

    void UpdateButtonsView(SideButtonView view, ButtonView? design, string name)
    {
        if (design == null)
        {
            VexoLog.LogError($"{_className}: The {name} object is null, it must be configured in the ManagerDesignEngine!");
            return;
        }

        // The order matters for a feature that is listed in two places of one view: IsWanted
        // rejects it once it is placed, so the right column wins over the middle row, and the
        // middle row over the left column.
        UpdateViewButtons(view, ContainerType.Right, design.RightColumn);
        UpdateViewButtons(view, ContainerType.Middle, design.MiddleLine);
        UpdateViewButtons(view, ContainerType.Left, design.LeftColumn);
    }

    // The server lists a feature several times if several of its events can run at once. Each of these events gets a button.
    void UpdateViewButtons(SideButtonView view, ContainerType container, List<FeatureType> types)
    {
        // FindAll finishes the whole check before the first button is created, which is what lets
        // repeated features through. With [A, A, B] and nothing placed, all three pass and A gets
        // two buttons; at the next update A is already placed and gets no more. A lazy filter
        // would see the first A as placed and drop the second.
        foreach (var type in types.FindAll(type => IsWanted(view, type)))
            CreateButton(view, container, type);

        // IndexOf returns the first position, so buttons of a repeated feature share a key, and
        // the stable OrderBy keeps them in the order of their creation. For [B, A, A] the keys are
        // 0, 1 and 1. A placed feature that has left the list gets -1 and comes first.
        view.Arrange(container, _sideButtonsList
            .Where(placed => placed.view == view && placed.containerType == container)
            .OrderBy(placed => types.IndexOf(placed.sideButtonType))
            .Select(placed => placed.sideButton));
    }

    bool IsWanted(SideButtonView view, FeatureType type) =>
        type != FeatureType.NONE
        && FeaturesButtonsService.Instance.IsFeatureOpenForLevel(type)
        && !_sideButtonsList.Exists(placed => placed.view == view && placed.sideButtonType == type);

    void CreateButton(SideButtonView view, ContainerType container, FeatureType type)
    {
        if (TemplateOf(type) is not { } template)
            return;

        SideButtonBase? button = null;
        try
        {
            // An inactive feature isn't recorded, so the next UpdateButtons asks its template
            // again.
            if (!template.IsButtonActive())
                return;

            button = view.AddButtonToContainer(template, container, _sideButtonContainerObject);
            button.InitButton();
            // Recorded only after InitButton has succeeded. If it throws, the copy is destroyed
            // with its holder and leaves no entry, so the other features still get their buttons
            // and a later update tries this one again.
            _sideButtonsList.Add(new SideButtonsOnGame(button, type, container, view));
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: Exception while creating button of type {type}, ex -> {exception}", exception);
            button?.Holder.Object.Destroy();
        }
    }

    /// <summary>
    /// Returns null, after logging which of the two is missing, if the feature has no entry or its
    /// entry has no template. CreateButton then skips the feature.
    /// </summary>
    SideButtonBase? TemplateOf(FeatureType type)
    {
        var entry = _buttonsPrefab.Find(entry => entry.sideButtonType == type);
        if (entry == null)
            VexoLog.LogError($"{_className}: Couldn't find side button for button of type -> {type}! "
                + "It needs an item in content/templates/SideButtons/Manager.xml.");
        else if (entry.sideButton == null)
            VexoLog.LogError($"{_className}: Missing prefab reference for button of type -> {type}");
        return entry?.sideButton;
    }

    void ClearButtons()
    {
        foreach (var placed in _sideButtonsList)
            placed.sideButton.Holder.Object.Destroy();
        _sideButtonsList.Clear();
    }

    void OnForceRelogin()
    {
        _hasFeaturesData = false;
        ClearButtons();
        SetButtonGroup(ButtonsViewGroup.GameplayView);
    }

    void SetButtonGroup(ButtonsViewGroup group)
    {
        _shownGroup = group;
        // Hiding a view only changes its canvas group, so its buttons live on, and GetButton still
        // finds them if the caller names the group.
        var (shown, hidden) = group == ButtonsViewGroup.GameplayView ? (_gamePlayView, _locationView) : (_locationView, _gamePlayView);
        shown.ShowView();
        hidden.HideView();
    }

    public sealed class SideButtonsPrefabsObject
    {
        public SideButtonBase? sideButton;

        [ListKey]
        public FeatureType sideButtonType;
    }

    sealed record SideButtonsOnGame(
        SideButtonBase sideButton, FeatureType sideButtonType, ContainerType containerType, SideButtonView view);
}
