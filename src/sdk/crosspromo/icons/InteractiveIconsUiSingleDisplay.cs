using Pelagon.CrossPromo.InteractiveIcons;

namespace Pelagon.CrossPromo.InteractiveIconsUI;

/// <summary>Shows one advert icon, and changes to another game after every tap.</summary>
public sealed class InteractiveIconsUiSingleDisplay : Component, IPointerClick
{
    static readonly List<InteractiveIconsUiSingleDisplay> InitQueue = [];

    bool loadAdAtStart = true;

    // If there are fewer games than displays, the displays with the lowest priority numbers get them.
    int priority = 1;
    Image image = null!;
    CanvasGroup canvasGroup = null!;

    InteractiveIcon? _ad;
    bool _forceHide;

    public event Action<InteractiveIconsUiSingleDisplay>? Shown;
    public event Action<InteractiveIconsUiSingleDisplay>? Hidden;

    public bool IsVisible { get; private set; }

    public void Show()
    {
        _forceHide = false;
        if (_ad is { IsVisible: true })
            ChangeVisibility(true);
        else
            NextAd();
    }

    public void Hide()
    {
        _forceHide = true;
        ChangeVisibility(false);
    }

    // Requests the new icon while the old one still exists. Two icons that exist at the same time never show the same game, so the new icon
    // shows another one.
    public void NextAd()
    {
        var next = Icons.Service?.GetAd<InteractiveIcon>();
        Unload();
        ChangeVisibility(false);
        _ad = next;
        _ad?.Shown += OnIconLoaded;
        _ad?.Show();
    }

    public void Unload()
    {
        InitQueue.Remove(this);
        _ad?.Destroy();
        _ad = null;
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        _ad?.Click();
        NextAd();
    }

    protected override void OnStart()
    {
        ChangeVisibility(false);
        if (!loadAdAtStart)
            return;
        InitQueue.Add(this);
        if (InitQueue.Count == 1)
            InitDequeue().Forget();
    }

    protected override void OnDestroyed() => Unload();

    static async Task InitDequeue()
    {
        await Until.True(() => InitQueue.Count == 0 || Icons.AreAvailable);
        foreach (var display in InitQueue.OrderBy(display => display.priority).ToList())
            display.NextAd();
    }

    void OnIconLoaded()
    {
        image.Sprite = new Sprite(_ad!.Tex!);
        ChangeVisibility(true);
    }

    void ChangeVisibility(bool visible)
    {
        canvasGroup.SetVisible(IsVisible = visible && !_forceHide);
        Guarded.Each(IsVisible ? Shown : Hidden, this);
    }
}
