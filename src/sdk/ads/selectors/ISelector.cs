namespace Pelagon.Advertisements;

public interface ISelectorMarker;

/// <summary>Decides which provider serves the next advert.</summary>
public interface ISelector<TResult> : ISelectorMarker where TResult : class, IAdResult
{
    /// <summary>Null if none got ready.</summary>
    /// <param name="immediate">Somebody is waiting to see the advert.</param>
    Task<IAdUnitProvider<TResult>?> SelectProvider(
        IReadOnlyList<IAdUnitProvider<TResult>> providers, string placement, bool immediate, CancellationToken token);

    void OnFinished(TResult result);
}
