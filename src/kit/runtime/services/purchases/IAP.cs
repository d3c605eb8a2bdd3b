/*
 * Describes products for sale, their prices and the price text shown to players. The store
 * integration sets the price, currency and period, and each change is also put into the game
 * settings through Remember, under a key that contains the SKU. Serialize writes just the two
 * names, not the price. SubscriptionIAP builds on the base price text and adds the period if there
 * is a localized text for it.
 */
using System.Collections;
using System.Globalization;

namespace Zentro.Services;

public enum ProductType
{
    Consumable,
    NonConsumable,
    Subscription,
}

public enum PurchaseFailureReason
{
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown,
}

/// <summary>A product sold for real money.</summary>
public abstract class IAP : ISerializable
{
    /// <summary>
    /// The text shown while the price or the currency is missing.
    /// </summary>
    public const string NoPrice = "N/A";

    /// <summary>The product's name inside the app.</summary>
    public string ID = "";

    /// <summary>The product's name in the store.</summary>
    public string SKU = "";

    /// <summary>An ID that the game can set before a purchase, and gets back with the receipt.</summary>
    public string? uniqID;

    /// <summary>
    /// Must be set before the purchase: EngineIAPIntegration refuses to buy or deliver a product
    /// without it.
    /// </summary>
    public Action<PurchaseInfo>? onSuccess;
    public Action<PurchaseFailureReason>? onFailed;

    /// <summary>Negative until the store has reported the price.</summary>
    public float PriceValue
    {
        get;
        set
        {
            // Assigns the new value and passes it on in one step. An unchanged price writes
            // nothing, and the initial -1 goes straight to the backing field, so creating a
            // product writes nothing either.
            if (field != value)
                Remember("priceValue", field = value);
        }
    } = -1;

    public string? PriceCurrency
    {
        get;
        set
        {
            if (field != value)
                Remember("priceCurrency", field = value);
        }
    }

    /// <summary>
    /// Rounding removes the float's tail: 4.99 widens to 4.98999977 and is rounded back to 4.99. A
    /// price of 0 counts as known and is shown as a price.
    /// </summary>
    public virtual string Price =>
        PriceValue < 0 || PriceCurrency.IsNullOrEmpty() ? NoPrice : "{0} {1}".FormatText(Math.Round(PriceValue, 2), PriceCurrency);

    public abstract ProductType GetProductType();

    public virtual void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        writer.Write("SKU", SKU);
    }

    public virtual void Deserialize(Reader reader)
    {
        ID = reader.Read<string>("ID") ?? "";
        SKU = reader.Read<string>("SKU") ?? "";
    }

    /// <summary>
    /// SKU must be set before a price, because it is part of the key: 4.99 for the SKU coins is
    /// stored as "4.99" under priceValue.coins. The invariant culture keeps the decimal point the
    /// same on every device, and null is stored as an empty text.
    /// </summary>
    protected void Remember(string what, object? value) =>
        GameSettings.Instance?.Set($"{what}.{SKU}", Convert.ToString(value, CultureInfo.InvariantCulture));

    public readonly record struct PurchaseInfo(string? orderID, string? uniqID, string? receipt);
}

public sealed class ConsumableIAP : IAP
{
    public override ProductType GetProductType() => ProductType.Consumable;
}

public sealed class NonConsumableIAP : IAP
{
    public override ProductType GetProductType() => ProductType.NonConsumable;
}

public sealed class SubscriptionIAP : IAP, ILocalized
{
    /// <summary>The names are the codes that stores use, such as P1M for one month.</summary>
    public enum Period
    {
        /// <summary>
        /// PricePeriod stores these numbers in the settings and SetRawPeriod matches the names, so
        /// changing either breaks that link.
        /// </summary>
        Unknown = 0, PT1M = 11, PT5M = 15, PT15M = 115, PT30M = 130, P1H = 21, P1D = 31, P3D = 33,
        P1W = 41, P2W = 42, P1M = 51, P3M = 53, P6M = 56, P1Y = 61,
    }

    public Period PricePeriod
    {
        get;
        set
        {
            if (field != value)
                Remember("pricePeriod", (int)(field = value));
        }
    }

    public override string Price
    {
        get
        {
            var key = KeyOf(PricePeriod);
            // Without a known period or a text for it, the plain price is shown.
            if (PricePeriod == Period.Unknown || !Localization.content.HasKey(key))
                return base.Price;
            try
            {
                return key.localized().FormatText(base.Price);
            }
            catch (FormatException)
            {
                // A localized text with a broken placeholder must not break the store page, so the
                // price is shown alone.
                return base.Price;
            }
        }
    }

    public override ProductType GetProductType() => ProductType.Subscription;

    /// <summary>
    /// Array.Find gives the default value 0, Unknown, if nothing matches. So "P1M" gives P1M, while
    /// null or "P7D" gives Unknown.
    /// </summary>
    public void SetRawPeriod(string? rawPeriod) => PricePeriod = Array.Find(Enum.GetValues<Period>(), period => $"{period}" == rawPeriod);

    /// <summary>
    /// Lists a key for each period, Unknown included, and so more than GetKeys does.
    /// </summary>
    public IEnumerable GetLocalizationKeys() => Enum.GetValues<Period>().Select(KeyOf);

    /// <summary>Only these periods have a text. For all others, the price is shown alone.</summary>
    [LocalizationKeysProvider]
    static IEnumerable<string> GetKeys() => new[] { Period.P1D, Period.P1W, Period.P1M, Period.P1Y }.Select(KeyOf);

    static string KeyOf(Period period) => $"Store/SubscriptionPeriods/{period}";
}
