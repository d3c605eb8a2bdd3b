using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>
/// Tells the features that a new player has been created. A feature that is added to the game later isn't told about older players.
/// </summary>
public sealed record PlayerCreated;

/// <summary>Lets the features catch up with the clock before each command of a player. The clock may also have been set back.</summary>
public sealed record TimePassed;

/// <summary>
/// Lets the features add their fields to the answer to a login, and to the user record in it. The player's totals, such as coins, are
/// written afterwards.
/// </summary>
public sealed record LoggingIn(JsonObject Answer, JsonObject User);

/// <summary>
/// Tells the features that a move has been played. The player already has the coins that the move has won, but the answer isn't written
/// yet.
/// </summary>
public sealed record MovePlayed(int Bet, Outcome Outcome);

/// <summary>Tells the features that an island is finished. The player's level is already that of the next island, if any.</summary>
public sealed record IslandFinished(int Island);

/// <summary>Tells the features that a command, or another change to the player, has succeeded. The player is stored after that.</summary>
public sealed record CommandDone;

/// <summary>
/// Tells the features that the player doesn't allow usage data to be collected, so that they delete what they have collected.
/// </summary>
public sealed record ConsentRefused;

/// <summary>Asks how many buildings the player can pay for. The village fills in the count.</summary>
public sealed class BuildableAsked
{
    public int Count { get; set; }
}

/// <summary>
/// The bets, discounts and other terms that apply to the player now. Each feature that listens for <c>Terms</c> may change them, but must
/// not read <see cref="Call.Terms"/>, which would ask all features again without end.
/// </summary>
public sealed class Terms
{
    /// <summary>The bets that the player can choose, the lowest first.</summary>
    public List<int> Bets { get; set; } = [];

    /// <summary>Multiplies the coins that a move wins.</summary>
    public int CoinFactor { get; set; } = 1;

    /// <summary>The discount on the village's buildings, in percent.</summary>
    public int BuildDiscount { get; set; }

    /// <summary>True during the first tutorial: no card packs fall in by chance, and neither raids nor sales disturb the player.</summary>
    public bool IsTutorial { get; set; }

    public bool RefillsMoves { get; set; } = true;

    /// <summary>If set, this is the only move that is accepted. The client shows it as the best move.</summary>
    public ScriptedMove? Script { get; set; }
}

/// <summary>
/// A swap, and the colours that fall in after it: column by column, each column from the bottom up. The player may make the swap in either
/// direction.
/// </summary>
public sealed record ScriptedMove(Move Swap, Symbol[] Refill);
