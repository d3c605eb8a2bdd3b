namespace Pelagon.BusinessLogic;

public enum PurchaseState { Pending, Succeeded, Failed }

/// <param name="BaseCost">In dollars, as a text.</param>
public sealed record Purchase(
    string ProductId, string BaseCost, PurchaseState State, bool IsSubscription = false, bool IsRestored = false, bool IsSandbox = false);

/// <summary>The game sells through a store of its own, so the app brings no class for this.</summary>
[ServiceIdentifyingType]
public interface IInAppPurchasesService : ICoreService
{
    event Action<Purchase>? PurchaseUpdated;
    event Action<Purchase>? SubscriptionRenewed;
}

[ServiceIdentifyingType]
public interface INativeStoreService : ICoreService;
