namespace Pelagon.StandIns;

/// <summary>A full-screen advert. While its countdown runs, the player can't press anything.</summary>
public sealed class AdvertCard : Component
{
    public const int RewardSeconds = 5;

    // The card blocks clicks for at least this time after it is closed. A double click
    // would otherwise also press a button of the screen below.
    const float DoubleClickSeconds = 0.5f;

    Animator _animator = null!;
    Label _secondsLeft = null!;
    SceneObject[] _whileRunning = [];
    SceneObject[] _afterwards = [];
    Image? _picture;
    Transform? _rows;
    AdvertRow? _rowTemplate;

    bool _isOpenToTaps;

    /// <summary>The SDK has no sounds. The game can use these events to play its own.</summary>
    public static event Action? Opened;
    public static event Action? Pressed;
    public static event Action? Closing;

    /// <summary>Raised with the clicked game if the card has a list of games, or else with null.</summary>
    internal event Action<PageLink?>? Clicked;
    internal event Action? Watched;
    internal event Action? Closed;

    internal static AdvertCard Open(string template)
    {
        var card = Resources.Load<AdvertCard>($"sdk/adverts/{template}")!.Instantiate(null);
        Guarded.Each(Opened);
        return card;
    }

    internal void ShowPicture(Pixels pixels) => _picture?.GetOrAdd<AdvertPicture>().Show(pixels);

    internal void AddGame(PageLink link, Pixels? icon) => _rowTemplate?.Instantiate(_rows).Fill(link.Text, icon, () => Tap(link));

    internal void CountDown(int seconds)
    {
        _isOpenToTaps = seconds == 0;
        Array.ForEach(_whileRunning, part => part.SetActive(!_isOpenToTaps));
        Array.ForEach(_afterwards, part => part.SetActive(_isOpenToTaps));
        if (_isOpenToTaps)
        {
            Watched?.Invoke();
            return;
        }
        _secondsLeft.Text = $"{seconds}";
        _secondsLeft.GetInParent<Animator>()?.SetTrigger("Tick");
        Jobs.After(1, () => CountDown(seconds - 1), this);
    }

    void Install() => Tap(null);

    void Tap(PageLink? link)
    {
        if (!_isOpenToTaps)
            return;
        Guarded.Each(Pressed);
        Clicked?.Invoke(link);
    }

    void Close()
    {
        if (!_isOpenToTaps)
            return;
        _isOpenToTaps = false;
        Guarded.Each(Pressed + Closing);
        _animator.SetTrigger("End");
        var fade = _animator.ClipLength("End");
        Jobs.After(fade, () => Closed?.Invoke(), this);
        Jobs.After(Math.Max(fade, DoubleClickSeconds), Object.Destroy, this);
    }
}

/// <summary>One game in a card's list of games.</summary>
public sealed class AdvertRow : Component
{
    AdvertPicture _icon = null!;
    Label _name = null!;
    UiButton _install = null!;

    internal void Fill(string name, Pixels? icon, Action install)
    {
        Name = _name.Text = name;
        _install.Clicked.Add(install);
        if (icon != null)
            _icon.Show(icon);
    }
}
