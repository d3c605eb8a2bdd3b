namespace Pelagon.CrossPromo;

/// <summary>Fetches the lists of games to promote (waterfalls), and passes each list to the controller of its ad unit.</summary>
public interface IWaterfallsSource
{
    /// <summary>True once an answer from the server has been processed.</summary>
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
