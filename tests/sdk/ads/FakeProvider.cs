/*
 * Lets a test drive an ad unit controller without an ad network. A test sets what a provider
 * reports or whether it throws, hands the providers to the controller, and then reads back when
 * Prepare was called and what Show left behind. Report sets IsReady and the state together, and
 * Prepare reaches it through a job.
 */
using Pelagon.Advertisements;

namespace Pelagon.Tests;

class FakeProvider : StateEventBase, IAdUnitProvider<IRewardedAdResult>
{
    public IRewardedAdResult CurrentResult { get; private set; } = new RewardedAdResult(null);
    public bool IsReady { get; set; }
    public double ExpectedRevenue { get; init; }
    public List<float> PreparedAt { get; } = [];

    /// <summary>The state that this provider reports after Prepare; null if it reports nothing.</summary>
    public AdState? Loads { get; set; } = AdState.Ready;
    public bool Throws { get; set; }

    public void Initialize() { }

    public void Deinitialize() { }

    public void Prepare(string placement)
    {
        // Noted before the throw, so a failing attempt is counted too.
        PreparedAt.Add(Time.UnscaledNow);
        if (Throws)
            throw new NotSupportedException("broken provider");
        // The state is taken now: changing Loads later doesn't alter a report that is already
        // queued.
        if (Loads is { } state)
            Jobs.After(0, () => Report(state));
    }

    public void Show(string placement)
    {
        (IsReady, CurrentResult) = (false, new RewardedAdResult(placement) { WasSuccess = true });
        // IsReady and the result have changed by now, so a Show that throws still leaves a
        // successful result.
        if (Throws)
            throw new NotSupportedException("broken provider");
    }

    public void Report(AdState state)
    {
        IsReady = state == AdState.Ready;
        SetState(state);
    }
}

sealed class FakePromotion : FakeProvider, ICrossPromoProvider
{
    public string? Reason { get; private set; }

    /// <summary>
    /// Keeps the value alone; a second call overwrites the first.
    /// </summary>
    public void AddTrackingParameter(string key, string value) => Reason = value;
}

sealed class FakeController : AdUnitController<IRewardedAdResult>
{
    readonly FakeProvider[] _providers;

    public FakeController(params FakeProvider[] providers)
    {
        // Must be set before Initialize, because CreateProviders reads it.
        _providers = providers;
        Initialize();
    }

    protected override IAdUnitProvider<IRewardedAdResult>[] CreateProviders() => [.. _providers];
}
