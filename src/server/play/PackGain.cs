using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>What a card pack has given. Shields above the player's maximum became moves: they count as Converted, not as Shields.</summary>
sealed record PackGain(long Steal = 0, long Attack = 0, long Shields = 0, long Converted = 0, long FreeMoves = 0, long Claw = 0)
{
    public static PackGain Give(PlayerState player, Chip pack)
    {
        switch (pack.Symbol)
        {
            case Symbol.Steal:
                player.Steals += pack.Amount;
                return new PackGain(Steal: pack.Amount);
            case Symbol.Attack:
                player.Attacks += pack.Amount;
                return new PackGain(Attack: pack.Amount);
            case Symbol.Shield:
                var split = player.SplitShields(pack.Amount);
                player.Shields.Add(split.Shields);
                player.Moves.Add(split.Moves);
                return new PackGain(Shields: split.Shields, Converted: split.Moves);
            case Symbol.FreeMove:
                player.Moves.Add(pack.Amount);
                return new PackGain(FreeMoves: pack.Amount);
            default:
                player.Claws.Add(pack.Amount);
                return new PackGain(Claw: pack.Amount);
        }
    }

    // The client shows free moves in the card pack's popup. If movesDelta included them, the client would show them twice.
    public JsonObject WinningsDelta(long coins) => new()
    {
        ["vexoCoinsDelta"] = coins,
        ["stealDelta"] = Steal,
        ["attackDelta"] = Attack,
        ["movesDelta"] = Converted,
        ["shieldsDelta"] = Shields,
    };

    public JsonObject TableTopWins() => new()
    {
        ["steal"] = Steal,
        ["attack"] = Attack,
        ["shield"] = Shields + Converted,
        ["freeMove"] = FreeMoves,
        ["claw"] = Claw,
        ["shieldsConvertedToMoves"] = Converted,
    };
}
