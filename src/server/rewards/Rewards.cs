using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>A reward is stored first and told afterwards, so a broken socket delays the news but never loses the reward.</summary>
internal sealed class Rewards(PlayerStore players, SocketHub sockets, MovesTuning moves)
{
    public List<RewardMessage> Grant(PlayerState player, Gift gift, long amount, string? couponSource)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(amount);
        var messages = new List<RewardMessage>();
        if (gift == Gift.Shield)
        {
            var split = player.SplitShields(amount);
            Add(Gift.Shield, player.Shields, split.Shields);
            Add(Gift.ExtraMoves, player.Moves, split.Moves);
        }
        else
        {
            Add(gift, gift == Gift.Coins ? player.Coins : player.Moves, amount);
        }
        return messages;

        void Add(Gift kind, Tally tally, long gain)
        {
            if (gain == 0)
                return;
            tally.Add(gain);
            messages.Add(new(++player.LastMessageId, kind, gain, tally.Total, tally.UpdateCount, moves.BetsFor(player), couponSource));
        }
    }

    /// <summary>Pushes the outbox, if the player is there to hear it.</summary>
    public void Deliver(long id)
    {
        if (!sockets.IsConnected(id))
            return;

        players.Change(id, player =>
        {
            if (player.Outbox.Count == 0)
                return;
            var messages = Wire.List(player.Outbox, message => message.ToJson());
            if (sockets.Push(id, "read_multiple_message", new JsonObject { ["readMessagesResult"] = messages }))
                player.Outbox.Clear();
        });
    }
}
