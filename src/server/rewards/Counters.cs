using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Gives the gifts that have a counter on the screen: coins, moves and shields.</summary>
sealed class Counters : IFeature
{
    public void Map(FeatureMap map)
    {
        map.Gives(Gift.Coins, (call, prize, message) => Add(call.Player.Coins, prize, message, "vexoCoinsUpdateCount"));
        map.Gives(Gift.ExtraMoves, (call, prize, message) => Add(call.Player.Moves, prize, message, "movesUpdateCount"));
        map.Gives(Gift.Shield, (call, prize, message) => Add(call.Player.Shields, prize, message, "shieldsUpdateCount"));
    }

    /// <summary>Splits a prize of shields: those that the player has no room for become moves. Other prizes stay as they are.</summary>
    public static IEnumerable<Prize> Split(PlayerState player, Prize prize)
    {
        if (prize.Gift != Gift.Shield)
            return [prize];
        var (shields, moves) = player.SplitShields(prize.Amount);
        return new Prize[] { new(Gift.Shield, shields), new(Gift.ExtraMoves, moves) }.Where(part => part.Amount > 0);
    }

    static void Add(Tally tally, Prize prize, JsonObject message, string countKey)
    {
        tally.Add(prize.Amount);
        message["amountAfter"] = tally.Total;
        message[countKey] = tally.UpdateCount;
    }
}
