using System.Text.Json.Nodes;

namespace Gemtide.Server;

public enum Delivery
{
    /// <summary>
    /// Grant only returns the messages. The command must add them to its own answer, and the client applies them from there.
    /// </summary>
    Answered,

    /// <summary>
    /// The messages are pushed, and the client applies the pushed ones. Copies of them in the command's answer are only displayed.
    /// </summary>
    Pushed,
}

public sealed partial class Call
{
    readonly List<JsonNode> _pushedRewards = [];

    public JsonArray Grant(Prize prize, string? couponSource, Delivery delivery) => Grant([prize], couponSource, delivery);

    /// <summary>
    /// Gives the player the prizes, and returns the messages that tell the client about them. Pushed messages are sent when the command
    /// ends, so the command can still add fields to them.
    /// </summary>
    /// <param name="couponSource">
    /// Names the client's feature that shows the prizes. If this is null, the client applies them at once.
    /// </param>
    public JsonArray Grant(IEnumerable<Prize> prizes, string? couponSource, Delivery delivery)
    {
        var messages = new JsonArray();
        foreach (var prize in prizes)
        {
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(prize.Amount);
            foreach (var part in Counters.Split(Player, prize))
                messages.Add(Give(part, couponSource));
        }

        // The client may apply the messages in any order, so each of them says what the player can bet and build after all these prizes.
        foreach (var message in messages)
        {
            (message!["moveOptions"], message["numberOfAvailableBuildingToBuild"]) = (OfferBets(), Buildable);
            message["movesUpdateCount"] ??= Player.Moves.UpdateCount;
            message["vexoCoinsUpdateCount"] ??= Player.Coins.UpdateCount;
        }
        if (delivery == Delivery.Pushed)
            _pushedRewards.AddRange(messages!);
        return messages;
    }

    internal void PushRewards()
    {
        if (_pushedRewards.Count > 0)
            Push("read_multiple_message", new JsonObject { ["readMessagesResult"] = Wire.List(_pushedRewards, node => node.DeepClone()) });
    }

    JsonNode Give(Prize prize, string? couponSource)
    {
        var give = _api.Map.Givers.GetValueOrDefault(prize.Gift) ?? throw new NotSupportedException($"No feature gives {prize.Gift}.");
        var message = prize.Show();
        var id = ++Player.LastMessageId;
        message["id"] = id;
        message["_id"] = $"{Player.Id}-{id}";
        message["isSuccess"] = true;
        message["couponSource"] = couponSource;
        give(this, prize, message);
        return message;
    }
}
