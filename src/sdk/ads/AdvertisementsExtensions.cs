/*
 * Turns the event-based preparation of a provider into a task that can be awaited. PrepareAsync
 * listens to the provider's state changes, starts Prepare and waits with EndsWithin until the
 * provider answers, the configured time runs out or the token is cancelled. However it ends, the
 * listener is removed again.
 */
using Pelagon.Advertisements.Configuration;

namespace Pelagon.Advertisements;

public static class AdvertisementsExtensions
{
    const string Tag = "[Advertisements:PrepareAsync]";

    public static string TimeSinceStartup => $"(time={Time.UnscaledNow:F2}s)";

    /// <summary>Waits until the provider is ready, and returns it. Returns null after a failure, a time-out or a cancellation.</summary>
    public static async Task<IAdUnitProvider<T>?> PrepareAsync<T>(
        this IAdUnitProvider<T>? provider, string placement, CancellationToken cancellationToken = default) where T : class, IAdResult
    {
        if (provider is null or { IsReady: true })
            return provider;
        var (kind, name, answered) = (typeof(T).Name, provider.GetType().Name, new TaskCompletionSource());
        var timeoutDelay = AdvertisementsConfigNode.Current.timeoutPrepareAfterMs;
        Log.Info($"{Tag} Calling Prepare on {name} {TimeSinceStartup}");
        // Subscribed before Prepare is called, because a provider may answer during that call.
        provider.StateChanged += OnProviderStateChanged;
        try
        {
            provider.Prepare(placement);
            var hasAnswered = await answered.Task.EndsWithin(timeoutDelay, cancellationToken);
            if (cancellationToken.IsCancellationRequested)
            {
                Log.Info($"{Tag} Cancellation requested  {kind}, provider: {name} {TimeSinceStartup}");
                return null;
            }
            // Readiness counts even if the time has run out, so a provider that got ready without
            // a state change is still returned.
            if (provider.IsReady || (hasAnswered && provider.State == AdState.Ready))
            {
                Log.Info($"{Tag} Prepare SUCCESS for {kind}, provider: {name} is ready {TimeSinceStartup}");
                return provider;
            }
            Log.Info((hasAnswered, provider.State) switch
            {
                (false, _) => $"{Tag} Prepare TIMEOUT after {timeoutDelay} for {kind}, provider: {name} {TimeSinceStartup}",
                (_, AdState.PrepareFailed) => $"{Tag} Prepare FAILED out for {name}, state:{provider.State} {TimeSinceStartup}.",
                _ => $"{Tag} Prepare FAILED - didn't result with provider {name}  being ready, state:{provider.State}, "
                    + $"returning null {TimeSinceStartup}.",
            });
        }
        catch (Exception failure)
        {
            Log.Error($"{Tag} Exception in PrepareAsync: {failure.Message}. StackTrace: {failure.StackTrace}");
        }
        finally
        {
            provider.StateChanged -= OnProviderStateChanged;
        }
        return null;

        void OnProviderStateChanged(AdState state)
        {
            // Any state but Preparing ends the wait, a failure included; the code after the wait
            // tells them apart. TrySetResult is needed because the state can change more than
            // once, and SetResult would throw the second time.
            if (state != AdState.Preparing)
                answered.TrySetResult();
        }
    }

    /// <summary>Waits for the task. Returns false if the time runs out or the wait is cancelled first; the task itself goes on.</summary>
    internal static async Task<bool> EndsWithin(this Task task, int milliseconds, CancellationToken token)
    {
        using var waiting = CancellationTokenSource.CreateLinkedTokenSource(token);
        await Task.WhenAny(task, Until.Passed(milliseconds, waiting.Token));
        // Stops the timer if the task ended first. With a limit of 10000 ms and an answer after
        // 3000 ms, it would otherwise run for another 7000 ms.
        waiting.Cancel();
        return task.IsCompleted;
    }
}
