namespace Pelagon.Advertisements.Selectors;

/// <summary>
/// Chooses the first provider in the list that is ready. If none is, prepares all of them at the same time, and chooses the fastest.
/// </summary>
public class FirstReadySelector<T> : ISelector<T> where T : class, IAdResult
{
    public virtual async Task<IAdUnitProvider<T>?> SelectProvider(
        IReadOnlyList<IAdUnitProvider<T>> providers, string placement, bool immediate, CancellationToken token)
    {
        if (providers.FirstOrDefault(provider => provider.IsReady) is { } ready)
            return ready;
        var pending = providers.Select(provider => provider.PrepareAsync(placement, token)).ToList();
        while (pending.Count > 0)
        {
            var ended = await Task.WhenAny(pending);
            if (await ended is { } winner)
                return winner;
            pending.Remove(ended);
        }
        return null;
    }

    public virtual void OnFinished(T result) { }
}

/// <summary>Tries one favoured provider first. If that one doesn't get ready, all providers are considered.</summary>
public abstract class FavouringSelector<T>(bool favoursCrossPromo) : FirstReadySelector<T> where T : class, IAdResult
{
    public override async Task<IAdUnitProvider<T>?> SelectProvider(
        IReadOnlyList<IAdUnitProvider<T>> providers, string placement, bool immediate, CancellationToken token)
    {
        if (providers.FirstOrDefault(provider => provider is ICrossPromoProvider == favoursCrossPromo) is { } candidate)
        {
            if (await candidate.PrepareAsync(placement, token) != null)
                return candidate;
            Log.Info(favoursCrossPromo
                ? "[Advertisements:CrossPromoFirstSelector] CrossPromo provider was not ready, falling back to default provider."
                : "[Advertisements:CrossPromoLastSelector] Default provider was not ready, falling back to any provider.");
        }
        return await base.SelectProvider(providers, placement, immediate, token);
    }
}

public sealed class CrossPromoFirstSelector<T>() : FavouringSelector<T>(favoursCrossPromo: true) where T : class, IAdResult;

public sealed class CrossPromoLastSelector<T>() : FavouringSelector<T>(favoursCrossPromo: false) where T : class, IAdResult;
