using Vexo.App;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>
/// Flies a reward to its counter and stores the new total when it lands. If several rewards fly to the counter at once, only the newest
/// total is stored.
/// </summary>
public abstract class UpdateCounterCommand<TSelf> : BasicCommand where TSelf : UpdateCounterCommand<TSelf>
{
    static UpdateCounterCommand<TSelf>? _latest;

    protected long? _total;
    protected long? _delta;
    protected int _winningsUpdateCount;

    PlayFlyEffectCommand? _flyEffectCommand;
    Action? _reachTargetCallback;
    UserData? _login;

    protected static DataLayer Data => DataLayer.Instance;

    protected abstract AvailablePrizes Counter { get; }
    protected abstract string MissingTotalError { get; }
    protected abstract string NoGainError { get; }
    protected abstract string ConsoleWord { get; }
    protected virtual string? FlySound => null;

    /// <summary>
    /// How many seconds the counter stays above the popups after the reward has landed. Null for a counter that is never lifted above them.
    /// </summary>
    protected virtual float? SecondsOnTop => null;

    (long? Total, int? UpdateCount) Stored => Data.Winnings?.Of(Counter) ?? default;

    // The command that started last supersedes all others, except those with a newer total. A prize that was held back can start last
    // although its total is old.
    bool IsSuperseded => _latest != this && !(_latest!._winningsUpdateCount > 0 && _latest._winningsUpdateCount < _winningsUpdateCount);

    // A new login brings its own totals, perhaps another player's, so a total from before it is outdated.
    bool IsOutdated => _login != Data.UserData || (_winningsUpdateCount != 0 && _winningsUpdateCount < Stored.UpdateCount);

    public TSelf WithFlyEffectCommand(PlayFlyEffectCommand? effect) => ((TSelf)this).With(() => _flyEffectCommand = effect);

    public TSelf WithReachTargetCallback(Action? callback) => ((TSelf)this).With(() => _reachTargetCallback += callback);

    protected abstract void Aim(PlayFlyEffectCommand effect, long delta);

    protected abstract void Store(long total);

    protected virtual void OnLanded(long? delta) { }

    protected sealed override void InternalExecute()
    {
        if (_total is not { } total)
        {
            VexoLog.LogError(MissingTotalError);
            return;
        }

        _latest = this;
        _login = Data.UserData;
        if (SecondsOnTop != null)
            TopUIService.Instance.ShowUIOnTop(Counter);
        if (_flyEffectCommand is not { } effect)
        {
            Land();
            return;
        }

        var delta = _delta ?? total - Stored.Total ?? 0;
        if (delta <= 0)
        {
            VexoLog.LogError($"{NoGainError} {total} {Stored.Total}");
            Land();
            return;
        }

        if (!effect.IsDebug)
        {
            VexoLog.Log($"{GetType().Name}: {ConsoleWord.ColorHex("FFD700")} flying delta {delta:N0}");
            Aim(effect.WithReachedTargetCallback(Land), delta);
            GainsUnderWay.Await(Counter, _winningsUpdateCount, delta);
        }

        effect.Execute();
        if (FlySound is { } sound)
            SoundManager.PlaySound(sound);
    }

    void Land()
    {
        GainsUnderWay.Land(Counter, _winningsUpdateCount);
        Guarded.Each(_reachTargetCallback);
        if (IsSuperseded)
            return;

        var delta = _delta ?? _total - Stored.Total;
        if (!IsOutdated)
            Store(_total!.Value);
        OnLanded(delta);
        if (SecondsOnTop is { } seconds)
            Jobs.After(seconds, Lower);
    }

    void Lower()
    {
        if (_latest == this)
            TopUIService.Instance.ReturnToOriginalParent(Counter);
    }
}
