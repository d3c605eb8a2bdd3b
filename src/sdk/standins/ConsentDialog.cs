namespace Pelagon.StandIns;

/// <summary>Asks the player for consent to data collection. The game continues below the dialog, but receives no taps.</summary>
public sealed class ConsentDialog : Component
{
    const string Template = "sdk/ConsentDialog";

    static ConsentDialog? _shown;

    Animator _animator = null!;
    SceneObject _closeButton = null!;
    Action<bool>? _askers;

    /// <summary>The SDK has no sounds. The game can use these events to play its own.</summary>
    public static event Action? Opened;
    public static event Action? Answered;
    public static event Action? Closed;

    /// <summary>True while the dialog is open. The game should delay everything that the player must not miss.</summary>
    public static bool IsShown => _shown;

    /// <summary>
    /// Shows the dialog if it isn't open yet, and passes the player's answer to the callback. Returns false if the dialog can't be shown.
    /// </summary>
    internal static bool Ask(Action<bool> answered)
    {
        if (!_shown || _shown._askers is null)
        {
            _shown = Resources.Load<ConsentDialog>(Template)?.Instantiate(null);
            Guarded.Each(IsShown ? Opened : null);
        }
        _shown?._askers += answered;
        return IsShown;
    }

    protected override void OnCreated() => _closeButton.SetActive(LocalConsent.Answer is not null);

    void Allow() => Close(answer: true);

    void Refuse() => Close(answer: false);

    void Keep()
    {
        if (LocalConsent.Answer is { } answer)
            Close(answer);
    }

    void Close(bool answer)
    {
        if (_askers is not { } askers)
            return;
        _askers = null;
        Guarded.Each(Answered);
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength("End"), Leave, this);
        askers(answer);
    }

    void Leave()
    {
        Object.DestroyNow();
        Guarded.Each(Closed);
    }
}
