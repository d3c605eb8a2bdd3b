namespace Pelagon.CrossPromo;

/// <summary>Fetches the lists of promoted games, and hands each unit's list to its controller.</summary>
public interface IWaterfallsSource
{
    /// <summary>An answer has been worked through.</summary>
    bool IsInitialized { get; }

    void Initialize(Func<AdUnit, IAdUnitController> getAdController);
    void PrepareQueueByName(string queueName);
    void Deinitialize();
    Task<IAdSignature> GetSkAdNetworkSignatureAsync(string promotedAppId, AdUnit adUnit, ushort fidelityType);
}

public interface IMoreGamesWaterfallSource
{
    void AttachMoreGamesController(IMoreGamesController controller);
}

public interface IAdSignature
{
    string? Signature { get; }
    string? Nonce { get; }
    long Timestamp { get; }
    ushort CampaignId { get; }
    string? PromotedAppId { get; }
    string? PromotingAppId { get; }
}
