namespace Pelagon.BusinessLogic;

public enum PurchaseState { Pending, Succeeded, Failed }

/// <param name="BaseCost">The price in dollars, as text.</param>
public sealed record Purchase(
    string ProductId, string BaseCost, PurchaseState State, bool IsSubscription = false, bool IsRestored = false, bool IsSandbox = false);

/// <summary>Reports purchases. The app has no implementation, because the game sells through a store of its own.</summary>
[ServiceIdentifyingType]
public interface IInAppPurchasesService : ICoreService
{
    event Action<Purchase>? PurchaseUpdated;
    event Action<Purchase>? SubscriptionRenewed;
}

[ServiceIdentifyingType]
public interface INativeStoreService : ICoreService;
