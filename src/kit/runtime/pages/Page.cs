using System.Collections;

namespace Zentro;

/// <summary>
/// A screen of the interface. It says which panels are shown, hidden or left as they are. The next page waits until the panels' animations
/// have ended.
/// </summary>
public sealed class Page : ISerializable, ISerializableID, IStorageElementExtraData
{
    public enum Mode
    {
        Disable,
        Enable,
        Ignore,
    }

    public sealed class PanelInfo : ISerializable
    {
        public int linkID;
        public Mode mode;

        public UIPanel? panel => panelLinks.GetValueOrDefault(linkID);

        public void Serialize(Writer writer)
        {
            writer.Write("linkID", linkID);
            writer.Write("mode", mode);
        }

        public void Deserialize(Reader reader)
        {
            reader.Read("linkID", ref linkID);
            reader.Read("mode", ref mode);
        }
    }

    /// <summary>An animation in progress. Until it is disposed, no other page is shown.</summary>
    public sealed class ActiveAnimation : IDisposable
    {
        public void Dispose() => animations.Remove(this);
    }

    public static readonly Storage<Page> storage = new("Pages", TextCatalog.StreamingAssets, true);
    public static Action<Page>? onShow;

    static readonly Dictionary<int, UIPanel> panelLinks = [];
    static readonly Queue<(Page Page, bool Immediate)> showQueue = new();
    static readonly History<Page> history = new(100);
    static readonly List<ActiveAnimation> animations = [];
    static Page? current;

    public Mode defaultMode;
    public List<PanelInfo> panels = [];
    public List<PageExtension> extensions = [];

    public static bool IsInitialized { get; private set; }
    public static bool HasActiveAnimations => animations.Count > 0;
    public static bool IsAnimating => HasActiveAnimations || !IsInitialized;

    public string ID { get; set; } = "";
    public StorageElementFlags storageElementFlags { get; set; }

    public static Page? Get(string? ID) => storage.items.FirstOrDefault(page => page.ID == ID);

    public static Page? GetDefault() => storage.GetDefault<Page>();

    public static Page? GetCurrent() => history.Current ?? GetDefault();

    public static Page? GetWithTag(string tag) => storage.items.FirstOrDefault(page => page.HasTag(tag));

    public static UIPanel? GetPanel(string name) => panelLinks.Values.FirstOrDefault(panel => panel && panel.Name == name);

    public static void Back()
    {
        if (!IsAnimating)
            history.Back()?.Show();
    }

    public static IEnumerator WaitAnimation() => new WaitWhile(static () => IsAnimating);

    public static ActiveAnimation NewActiveAnimation()
    {
        var animation = new ActiveAnimation();
        animations.Add(animation);
        return animation;
    }

    public static void Initialize()
    {
        if (IsInitialized)
            return;

        panelLinks.Clear();
        Behaviour.GetAll<UIPanel>().ForEach(Link);
        IsInitialized = true;
        ReplayingShows().Run();
    }

    public static void Link(UIPanel panel)
    {
        if (panelLinks.GetValueOrDefault(panel.linkID) is { IsDestroyed: false } other)
            Log.Error($"The panels {other.Name} and {panel.Name} share the link ID {panel.linkID}");
        else
            panelLinks[panel.linkID] = panel;
    }

    public bool HasTag(string? tag) => extensions.OfType<PageTag>().Any(extension => extension.Compare(tag));

    public void Show(bool immediate = false)
    {
        if (IsAnimating)
        {
            showQueue.Enqueue((this, immediate));
            return;
        }
        if (current == this)
            return;

        current = this;
        history.Next(this);
        foreach (var extension in extensions)
            extension.OnShow();

        var unlisted = panelLinks.Values.ToList();
        foreach (var info in panels)
        {
            if (info.panel is { } panel && unlisted.Remove(panel))
                SetMode(panel, info.mode, immediate);
        }
        foreach (var panel in unlisted)
            SetMode(panel, defaultMode, immediate);

        UIRefresh.Invoke();
        onShow?.Invoke(this);
    }

    public IEnumerator ShowAndWait()
    {
        while (IsAnimating)
            yield return null;
        Show();
        while (IsAnimating)
            yield return null;
    }

    public void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        writer.Write("storageElementFlags", storageElementFlags);
        writer.Write("defaultMode", defaultMode);
        writer.Write("panels", panels.FindAll(info => info.mode != defaultMode));
        writer.Write("extensions", extensions);
    }

    public void Deserialize(Reader reader)
    {
        ID = reader.ReadOr("ID", ID) ?? "";
        storageElementFlags = reader.ReadOr("storageElementFlags", storageElementFlags);
        reader.Read("defaultMode", ref defaultMode);
        panels = [.. reader.ReadCollection<PanelInfo>("panels").OfType<PanelInfo>()];
        extensions = [.. reader.ReadCollection<PageExtension>("extensions").OfType<PageExtension>()];
    }

    static void SetMode(UIPanel panel, Mode mode, bool immediate)
    {
        if (panel && mode != Mode.Ignore)
            panel.SetVisible(mode == Mode.Enable, immediate);
    }

    [OnLaunch(-99)]
    static void OnLaunch()
    {
        Initialize();
        GetDefault()?.Show();
        OnLaunchAttribute.unload += () =>
        {
            current = null;
            IsInitialized = false;
            history.Clear();
        };
    }

    static IEnumerator ReplayingShows()
    {
        while (IsInitialized)
        {
            // Waits one frame first. OnLaunch starts this routine and then shows the default page, which must come before the pages in the
            // queue.
            yield return null;
            if (DebugPanel.IsActive)
            {
                DebugPanel.Log("Is Animating", "UI", IsAnimating);
                DebugPanel.Log("Current Page ID", "UI", current?.ID);
            }

            if (!IsAnimating && showQueue.TryDequeue(out var request))
                Guarded.Run(request, static request => request.Page.Show(request.Immediate));
        }
    }
}

public class PageExtension : ISerializable
{
    public virtual void OnShow()
    {
    }

    public virtual void Serialize(Writer writer)
    {
    }

    public virtual void Deserialize(Reader reader)
    {
    }
}

public sealed class PageTag : PageExtension
{
    public string? tag;

    public bool Compare(string? tag) => !string.IsNullOrEmpty(tag) && tag == this.tag;

    public override void Serialize(Writer writer) => writer.Write("tag", tag);

    public override void Deserialize(Reader reader) => reader.Read("tag", ref tag);
}
