/*
 * Draws the entries of DebugPanel as a list with one button per group, and can expand a single
 * entry over the whole panel. Events from DebugPanel set dirty flags, and OnUpdate acts on them,
 * so many logs within a frame cost one refresh. ListEntries adds missing group buttons and passes
 * the rows of the visible groups to the scroll. The scroll fills row bodies through EntryUI, and
 * DebugPanelEntryUI asks the entry's builder for the view of its message.
 */
using ZMatchThree.Meta;

namespace Zentro;

/// <summary>The debug panel on the screen. While it is locked, only the button that opens it is visible.</summary>
public sealed class DebugPanelUI : Component
{
    const string SettingsGroup = "DebugPanel Settings";

    public Action? onDestroy;

    /// <summary>
    /// Holds the button for each group name. Entries whose group isn't here yet get one in
    /// ListEntries.
    /// </summary>
    readonly Dictionary<string, DebugPanelGroupUI> groupButtons = [];
    /// <summary>
    /// Names of the groups whose entries are listed. A new group isn't in the set, so it starts
    /// collapsed.
    /// </summary>
    readonly HashSet<string> groupVisibile = [];
    SceneObject controls = null!;
    SceneObject lockedUI = null!;
    Transform groups = null!;
    SceneObject list = null!;
    SceneObject hint = null!;
    SceneObject expandedMessage = null!;
    VirtualizedScroll virtualizedScroll = null!;
    DebugPanelGroupUI groupButtonPrefab = null!;
    DebugPanelEntryUI fullScreenEntryUI = null!;
    /// <summary>
    /// Set when values changed but the rows may be the same, so refreshing the visible rows is
    /// enough.
    /// </summary>
    bool isDirty;
    /// <summary>
    /// Set when entries, messages or group visibility changed, so the list of rows must be worked
    /// out again.
    /// </summary>
    bool isDirtyFull;

    public static DebugPanelUI? Instance { get; private set; }

    public bool isLocked => lockedUI.ActiveSelf;

    public static void Create()
    {
        if (!Instance)
            AssetManager.Create("DebugPanel");
    }

    /// <summary>
    /// Locks the panel but doesn't destroy it, so entries are still collected and IsActive stays
    /// true.
    /// </summary>
    public static void Hide() => Instance?.Lock(true);

    public void Lock(bool locked)
    {
        lockedUI.SetActive(locked);
        controls.SetActive(!locked);
    }

    public void Close() => Object.Destroy();

    /// <summary>
    /// Removes the entries, but keeps actions and variables. Most of these are logged only once, so they would never come back.
    /// </summary>
    public void Clear()
    {
        // An entry without a message is removed too. Remove raises onRemove, which marks the panel
        // for a full listing.
        DebugPanel.Remove(entry => entry.message is not (ActionMessage or DebugVariableMessage));
        // Groups that keep some entries lose their buttons as well. The next ListEntries makes
        // them again, collapsed, because the visible set is emptied too.
        groupButtons.Values.ForEach(button => button.Object.Destroy());
        groupButtons.Clear();
        groupVisibile.Clear();
    }

    public void ExpandAll(bool value) => groupButtons.Keys.ForEach(name => SetGroupVisible(name, value));

    public void SetGroupVisible(string name, bool value)
    {
        _ = value ? groupVisibile.Add(name) : groupVisibile.Remove(name);
        // The name may have no button yet; its visibility is still remembered.
        groupButtons.GetValueOrDefault(name)?.SetAlpha(value ? 1 : 0.5f);
        isDirtyFull = true;
    }

    /// <summary>Shows one entry on the whole panel, or the list again if the entry is null.</summary>
    public void ExpandMessage(DebugPanel.Entry? entry)
    {
        list.SetActive(entry is null);
        expandedMessage.SetActive(entry is not null);
        // In the expanded view, the "more" button leads back to the list.
        if (entry is not null)
            fullScreenEntryUI.Show(entry, () => ExpandMessage(null), extendMode: true);
    }

    protected override void OnCreated()
    {
        Instance = this;
        Lock(true);
        // From here on IsActive is true, so code that checks it starts to log its per-frame
        // values.
        DebugPanel.AddListener(this);
        DebugPanel.onLog += SetDirty;
        DebugPanel.onRemove += SetDirtyFull;
        DebugPanel.onNewMessage += OnNewMessage;
        DebugPanelEngineLogHandler.Initialize();
        BuildSettings();
        StartRoutine(ZProfiler.Update());
        if (Integration.Get<LifeSystem>() is { } lives)
            lives.DebugLogic().Run();
    }

    protected override void OnDestroyed()
    {
        // The events are static and would keep calling a destroyed panel, so each subscription
        // from OnCreated is undone here.
        Instance = null;
        DebugPanel.onLog -= SetDirty;
        DebugPanel.onRemove -= SetDirtyFull;
        DebugPanel.onNewMessage -= OnNewMessage;
        DebugPanel.RemoveListener(this);
        // The settings hold closures over this panel's canvas, so they go with it. By now onRemove
        // no longer reaches this panel.
        DebugPanel.RemoveGroup(SettingsGroup);
        onDestroy?.Invoke();
    }

    protected override void OnUpdate()
    {
        // The flags stay set while the panel is locked or a text field in the list has the focus.
        // The refresh then happens later, without disturbing the typing.
        if (isLocked || !(isDirty || isDirtyFull) || list.GetAllInChildren<TextField>().Exists(input => input.IsFocused))
            return;

        if (isDirtyFull)
            ListEntries();
        virtualizedScroll.Refresh();
        // Cleared last, because listing a new group calls SetGroupVisible, which sets isDirtyFull
        // again. Cleared earlier, it would cause another listing in the next frame.
        isDirty = isDirtyFull = false;
    }

    /// <summary>
    /// The parameter itself is the storage: both lambdas capture it, so a change made in the panel
    /// is what the getter returns next.
    /// </summary>
    static DebugVariable<T> Sample<T>(T value) => new(() => value, changed => value = changed);

    void SetDirty() => isDirty = true;

    void SetDirtyFull() => isDirtyFull = true;

    /// <summary>
    /// An entry is listed once its message has a builder, so a new message can add or remove a row.
    /// </summary>
    void OnNewMessage(DebugPanel.Entry entry) => SetDirtyFull();

    void BuildSettings()
    {
        if (Object.Get<Canvas>() is { } canvas)
        {
            // The width is rounded to tens: 734 becomes 730.
            DebugPanel.Log("UI Scale", SettingsGroup, new DebugVariableRange<float>(
                () => canvas.ReferenceResolution.X, width => canvas.ReferenceResolution = new(MathF.Round(width / 10) * 10), 500, 1000));
        }

        var number = 0;
        DebugPanel.Log("Test Bool", SettingsGroup, Sample(false));
        DebugPanel.Log("Test Float", SettingsGroup, Sample(0f));
        DebugPanel.Log("Test Int (Slider)", SettingsGroup, new DebugVariableRange<int>(() => number, changed => number = changed, -10, 10));
        DebugPanel.Log("Test String", SettingsGroup, Sample("Hello"));
    }

    void ListEntries()
    {
        // The filter runs lazily, between calls of EmitGroup, so a group with several entries gets
        // one button. Turning the query into a list first would create duplicates.
        foreach (var name in DebugPanel.GetEntries().Select(entry => entry.group).Where(name => !groupButtons.ContainsKey(name)))
            EmitGroup(name);

        // SetList makes new rows, which would interrupt a press on a button. So it is called only when the rows have changed.
        var rows = DebugPanel.GetEntries()
            .Where(entry => groupVisibile.Contains(entry.group) && entry.Builder is not null)
            .Select(entry => new EntryUI(entry, this));
        // EntryUI is a record, so rows are equal when they hold the same entry and panel, even
        // though the objects are new.
        if (!virtualizedScroll.Items.SequenceEqual(rows))
            virtualizedScroll.SetList(rows);
        hint.SetActive(!virtualizedScroll.Items.Any());
    }

    void EmitGroup(string name)
    {
        // Stored before SetGroupVisible is called below, which looks the button up to set its
        // alpha.
        var button = groupButtons[name] = groupButtonPrefab.Instantiate(groups);
        button.Object.Name = name;
        button.Object.SetActive(true);
        // Visibility is read at the moment of the click, so each click toggles the current state.
        button.Setup(name, () => SetGroupVisible(name, !groupVisibile.Contains(name)));
        SetGroupVisible(name, groupVisibile.Contains(name));
    }

    sealed record EntryUI(DebugPanel.Entry entry, DebugPanelUI view) : IVirtualizedScrollItem
    {
        /// <summary>
        /// The prefab is named after the body's class, which SetupBody expects to receive.
        /// </summary>
        public string GetBodyPrefabName() => nameof(DebugPanelEntryUI);

        public void SetupBody(VirtualizedScrollItemBody body) =>
            (body as DebugPanelEntryUI)?.Show(entry, () => view.ExpandMessage(entry), extendMode: false);
    }
}

public sealed class DebugPanelGroupUI : Component
{
    Image background = null!;
    UiButton button = null!;
    Label title = null!;

    public void Setup(string name, Action action)
    {
        (title.Text, background.Color) = (name, DebugPanel.GroupToColor(name));
        button.Clicked.Set(action);
    }

    public void SetAlpha(float alpha) => background.Alpha = alpha;
}

public sealed class DebugPanelEntryUI : VirtualizedScrollItemBody
{
    Label title = null!;
    Transform content = null!;
    UiButton moreButton = null!;
    MessageUI? messageUI;

    /// <summary>True while the entry fills the panel and shows its whole message; false for a row of the list.</summary>
    public bool extendMode { get; private set; }

    public void Show(DebugPanel.Entry entry, Action onMore, bool extendMode)
    {
        // Set before the builder is called, because builders read it to choose between the short
        // and the full view.
        this.extendMode = extendMode;
        (Object.Name, title.Text, title.Color) = (entry.name, entry.name, DebugPanel.GroupToColor(entry.group));
        // The expanded view needs the button in any case, as its way back to the list.
        moreButton.Object.SetActive(extendMode || entry.message?.IsExtendable() == true);
        moreButton.Clicked.Set(onMore);
        // With no builder or no view, the previous view is removed, so that a reused body doesn't
        // show another entry's message.
        if (entry.Builder?.EmitMessageUI(this, entry) is null)
            Rollout();
    }

    /// <summary>
    /// Returns a view from the template with this name. If the current view has the same template, it is kept, because replacing it would
    /// interrupt a press on its button.
    /// </summary>
    public MessageUI EmitMessageUI(string name)
    {
        if (messageUI?.Name == name)
            return messageUI;

        // The old view has another template, so it is removed before messageUI is overwritten and
        // the reference to it is lost.
        Rollout();
        messageUI = AssetManager.Emit<MessageUI>(name, LiveContext.globalContext)!;
        messageUI.Transform.SetParent(content, keepWorld: false);
        messageUI.Rect.Maximize();
        return messageUI;
    }

    public override void Rollout()
    {
        messageUI?.Kill();
        // Forgotten as well as killed, or EmitMessageUI would return the dead view for the same
        // template name.
        messageUI = null;
    }
}
