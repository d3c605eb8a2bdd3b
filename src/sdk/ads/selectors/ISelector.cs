namespace Pelagon.Advertisements;

public interface ISelectorMarker;

/// <summary>Decides which provider serves the next advert.</summary>
public interface ISelector<TResult> : ISelectorMarker where TResult : class, IAdResult
{
    /// <summary>Chooses a provider. Returns null if none gets ready.</summary>
    /// <param name="immediate">True if the advert is to be shown at once, rather than just prepared.</param>
    Task<IAdUnitProvider<TResult>?> SelectProvider(
        IReadOnlyList<IAdUnitProvider<TResult>> providers, string placement, bool immediate, CancellationToken token);

    void OnFinished(TResult result);
}
