using System.Text;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>What a purchase will bring. This is settled before the payment, and holds even if the offer ends meanwhile.</summary>
/// <param name="Offer">Identifies the offer for the feature that sells it.</param>
sealed record Order(string? Product, Prize[] Goods, string Offer = "");

/// <summary>A feature that sells for money.</summary>
interface ISeller
{
    /// <summary>Finds the offer that the request's "purchaseData" names, and refuses if the player can't buy it now.</summary>
    Order Quote(Call call, Fields purchase);

    /// <summary>Called when the purchase is paid. Gives the goods to the player, and returns the answer for the client.</summary>
    JsonObject Deliver(Call call, Order order);
}

sealed record OpenPurchase(string Id, string Kind, Order Order);

sealed class PurchaseState
{
    /// <summary>
    /// Purchases that wait for a receipt, the oldest first. Cancelled ones are among them, because the server isn't told of a cancellation.
    /// </summary>
    public List<OpenPurchase> Open { get; set; } = [];
}

/// <summary>
/// A purchase is opened before the payment, and delivered when its receipt comes. The local store doesn't sign receipts, so the server can
/// only check that a receipt is for the right product, and that nobody has used it before.
/// </summary>
sealed class Purchases : IFeature
{
    const int MostOpen = 20;
    const int LongestTransactionId = 100;

    public void Map(FeatureMap map)
    {
        map.State<PurchaseState>("purchases");
        map.Table("CREATE TABLE IF NOT EXISTS receipts (transaction_id TEXT PRIMARY KEY)");
        map.Command("vexo_store/verify_purchase_request", Open);
        map.Command("vexo_store/excute_recipt", Redeem);
    }

    static ISeller SellerOf(Call call, string? kind) => kind switch
    {
        CoinStore.Bought => call.Feature<CoinStore>(),
        Sales.Bought => call.Feature<Sales>(),
        EndlessSale.Bought => call.Feature<EndlessSale>(),
        Wheel.Bought => call.Feature<Wheel>(),
        _ => throw new Refusal("Nothing of this kind is sold."),
    };

    static JsonObject Open(Call call)
    {
        var purchase = call.Request["purchaseData"];
        var kind = purchase["storeProductType"].Text;
        var order = SellerOf(call, kind).Quote(call, purchase);
        call.Require(order is { Product: not null, Goods: not [] }, "This offer isn't for sale.");
        call.Require(purchase["price"].Text == order.Product, "This is not the offer's price.");

        var open = call.State<PurchaseState>().Open;
        open.Add(new OpenPurchase(Guid.NewGuid().ToString("N"), kind!, order));
        if (open.Count > MostOpen)
            open.RemoveAt(0);
        return new JsonObject { ["uniqID"] = open[^1].Id };
    }

    static JsonObject Redeem(Call call)
    {
        var open = call.State<PurchaseState>().Open;
        var purchase = open.Find(each => each.Id == call.Request["uniqID"].Text) ?? throw new Refusal("There is no such purchase.");
        var receipt = Fields.Parse(Encoding.UTF8.GetBytes(call.Request["receipt"].Text ?? "")) ?? default;
        var transaction = receipt["transactionId"].Text;
        call.Require(transaction is { Length: > 0 and <= LongestTransactionId }, "The receipt can't be read.");
        call.Require(receipt["productId"].Text == purchase.Order.Product, "The receipt is that of another product.");
        var noted = call.Database.Scalar("INSERT OR IGNORE INTO receipts VALUES (?1) RETURNING 1", transaction);
        call.Require(noted is not null, "The receipt has been used.");

        open.Remove(purchase);
        var answer = SellerOf(call, purchase.Kind).Deliver(call, purchase.Order);
        answer["uniqID"] = purchase.Id;
        answer["type"] = purchase.Kind;
        answer["productId"] = purchase.Order.Product;
        return answer;
    }
}
