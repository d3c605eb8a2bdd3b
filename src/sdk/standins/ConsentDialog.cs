namespace Pelagon.StandIns;

/// <summary>The consent question, over everything. The game goes on below it, but takes no tap.</summary>
public sealed class ConsentDialog : Component
{
    const string Template = "sdk/ConsentDialog";

    static ConsentDialog? _shown;

    Animator _animator = null!;
    SceneObject _closeButton = null!;
    Action<bool>? _askers;

    /// <summary>The SDK has no sounds; the game may give the dialog its own.</summary>
    public static event Action? Opened;
    public static event Action? Answered;
    public static event Action? Closed;

    /// <summary>Whatever the player must not miss should wait while this holds.</summary>
    public static bool IsShown => _shown;

    /// <summary>False if it can't be shown. Whoever asks while it is open gets the same answer.</summary>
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
