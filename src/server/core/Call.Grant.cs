using System.Text.Json.Nodes;

namespace Gemtide.Server;

public enum Delivery
{
    /// <summary>The client applies the messages from the answer, into which the command puts them.</summary>
    Answered,

    /// <summary>The client applies them from the push "read_multiple_message". An answer may show them as well.</summary>
    Pushed,
}

public sealed partial class Call
{
    readonly List<JsonNode> _pushedRewards = [];

    public JsonArray Grant(Prize prize, string? couponSource, Delivery delivery) => Grant([prize], couponSource, delivery);

    /// <summary>
    /// Gives prizes and returns their messages: one each, but shields above the maximum become a message of moves.
    /// All that a command grants as pushed leaves in one push, with whatever the command has added to the messages since.
    /// </summary>
    /// <param name="couponSource">Tells the client which of its features shows them; without one they are applied at once.</param>
    public JsonArray Grant(IEnumerable<Prize> prizes, string? couponSource, Delivery delivery)
    {
        var messages = new JsonArray();
        foreach (var prize in prizes)
        {
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(prize.Amount);
            foreach (var part in Counters.Split(Player, prize))
                messages.Add(Give(part, couponSource));
        }

        // The client may apply any of them last, so each tells what can be bet and built after all of them, and with which totals.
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
