namespace Pelagon.StandIns;

/// <param name="Revenue">An invented revenue in dollars.</param>
public sealed record MediatedAd(
    string AdUnit, string? Placement = null, string AdNetwork = "sample", string InstanceName = "local", double? Revenue = 0.01);

public sealed record MediationError(int Code, string Description, MediatedAd? Ad = null);

/// <summary>
/// The adverts of one kind, from the stand-in for the advert network. All events are raised in order, in the next frame at the earliest.
/// </summary>
public abstract class MediatedUnit(string format)
{
    const float LoadSeconds = 0.3f;

    bool _isLoading;

    internal event Action<MediatedAd>? Loaded;
    internal event Action<MediationError>? LoadFailed;
    internal event Action<MediatedAd>? Clicked;

    public string Format => format;
    public bool IsLoaded { get; private protected set; }

    /// <summary>How many loads have begun.</summary>
    public int Loads { get; private set; }

    /// <summary>Simulates a network that has no adverts.</summary>
    public bool FailsLoads { get; set; }

    /// <summary>Does nothing while an advert is loading, or if one has already been loaded.</summary>
    internal void Load()
    {
        if (_isLoading || IsLoaded)
            return;
        (_isLoading, Loads) = (true, Loads + 1);
        LocalMediation.WhenInitialized(() => Jobs.After(LoadSeconds, EndLoad));
    }

    private protected void Click(MediatedAd ad) => MainThread.Post(() => Clicked?.Invoke(ad));

    void EndLoad()
    {
        (_isLoading, IsLoaded) = (false, !FailsLoads);
        if (IsLoaded)
            Loaded?.Invoke(new MediatedAd(format));
        else
            LoadFailed?.Invoke(new MediationError(1, "There is no advert to load."));
    }
}

/// <param name="seconds">The time until the advert can be closed.</param>
public sealed class MediatedFullscreen(string format, int seconds) : MediatedUnit(format)
{
    internal event Action<MediatedAd>? Opened;
    internal event Action<MediationError>? ShowFailed;
    internal event Action<MediatedAd>? Watched;
    internal event Action<MediatedAd>? Closed;

    /// <summary>Simulates a network whose adverts can't be shown.</summary>
    public bool FailsShows { get; set; }
    public HashSet<string> CappedPlacements { get; } = [];

    /// <summary>If an advert can be shown, it opens before this method returns.</summary>
    internal void Show(string placement)
    {
        var (ad, canShow) = (new MediatedAd(Format, placement), IsLoaded && !FailsShows);
        IsLoaded = false;
        if (!canShow)
        {
            MainThread.Post(() => ShowFailed?.Invoke(new MediationError(2, "There is no advert to show.", ad)));
            return;
        }
        MainThread.Post(() => Opened?.Invoke(ad));
        LocalMediation.CountImpression(ad);
        var card = AdvertCard.Open("Sample");
        card.Clicked += _ => Click(ad);
        card.Watched += () => MainThread.Post(() => Watched?.Invoke(ad));
        card.Closed += () => MainThread.Post(() => Closed?.Invoke(ad));
        card.CountDown(seconds);
    }
}

public sealed class MediatedBanner() : MediatedUnit("banner")
{
    AdvertStrip? _strip;

    internal void Display(string placement)
    {
        var ad = new MediatedAd(Format, placement);
        if (!_strip)
            _strip = AdvertStrip.Open(() => Click(ad));
        LocalMediation.CountImpression(ad);
    }

    internal void Hide()
    {
        _strip?.Object.Destroy();
        _strip = null;
    }

    internal void Destroy()
    {
        Hide();
        IsLoaded = false;
    }
}
