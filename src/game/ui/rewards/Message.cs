using Newtonsoft.Json;
using Vexo.App;
using Vexo.Play;

namespace Vexo.Services;

/// <summary>One reward that the server offers or has granted.</summary>
public class Message : ConvertableObject
{
    /// <summary>True if the prize no longer has to be shown to the player.</summary>
    public bool isHandled;
    public bool useIdlePopup = true;

    [JsonIgnore]
    public Transform? sourceTransform;

    [JsonIgnore]
    public Transform? targetTransform;

    public int id { get; set; }
    public PrizeMessageService.AvailablePrizes giftType { get; set; }
    public int multiplier { get; set; }
    public long amount { get; set; }

    /// <summary>The player's total of this gift type, including this reward.</summary>
    public long amountAfter { get; set; }
    public int packageId { get; set; }
    public int fromPrizeId { get; set; }
    public int clawId { get; set; }
    public bool isSuccess { get; set; }
    public string? couponSource { get; set; }
    public string? couponSourceId { get; set; }
    public int totalPrizes { get; set; }
    public int prizeIndex { get; set; }
    public string? uuid_multi { get; set; }
    public int prizeId { get; set; }
    public string? allTitles { get; set; }
    public long totalCoins { get; set; }
    public string? _id { get; set; }
    public int[]? moveOptions { get; set; }
    public int numberOfAvailableBuildingToBuild { get; set; }
    public int buildingPercentageDiscount { get; set; }
    public DateTime buildFrenzoEndDate { get; set; }
    public DateTime coinFrenzoEndDate { get; set; }
    public DateTime winFrenzoEndDate { get; set; }
    public PrizeMessageService.CardDeckType envelopeId { get; set; }
    public int coinMultiplierDiscount { get; set; } = 2;
    public bool isUpgrade { get; set; }
    public int vexoCoinsUpdateCount { get; set; }
    public int movesUpdateCount { get; set; }
    public int shieldsUpdateCount { get; set; }

    /// <summary>
    /// How often the total that this reward raises has changed on the server, this reward included. 0 if the reward is neither coins, moves
    /// nor shields.
    /// </summary>
    internal int UpdateCount => giftType switch
    {
        PrizeMessageService.AvailablePrizes.Coins => vexoCoinsUpdateCount,
        PrizeMessageService.AvailablePrizes.ExtraMoves => movesUpdateCount,
        PrizeMessageService.AvailablePrizes.Shield => shieldsUpdateCount,
        _ => 0,
    };

    public Message Copy() => (Message)MemberwiseClone();

    /// <summary>
    /// Leaves this reward out of the counter on the screen until the reward's icon has flown there. PrizeMessageService calls this method
    /// for prizes that the server pushes. Call it for a prize that comes in the answer to a request and is collected later.
    /// </summary>
    public void AwaitLanding() => GainsUnderWay.Await(giftType, UpdateCount, amount);

    public override string ToString() => $"id: {id}\ngiftType: {giftType}\ncouponSource: {couponSource}\n";
}

public class ReadMessagesResult : ConvertableObject
{
    public Message[]? readMessagesResult { get; set; }
}

public sealed class MultipleMessageSocketResponse : ConvertableObject
{
    public List<Message>? readMessagesResult { get; set; }
    public UserData? user { get; set; }
}

public sealed partial class PrizeMessageService
{
    public enum AvailablePrizes
    {
        Shield = -1,
        NONE,
        Coins,
        ExtraMoves,
        Claw,
        CardDeck,
        Attack,
        Steal,
        PickAxe,
        Popsicle,
        WinFrenzo,
        CoinFrenzo,
        BuildFrenzo,
        RainbowWheel,
    }

    public enum CardDeckType { NONE, Brown, Green, Blue, Purple, Black }
}
