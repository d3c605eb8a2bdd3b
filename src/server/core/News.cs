using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>A brand-new player, before the first login. Players from before a feature existed never bring it this news.</summary>
public sealed record PlayerCreated;

/// <summary>Comes before every command. It may be a moment or a month since the last, or the clock may have been set back.</summary>
public sealed record TimePassed;

/// <summary>The login's answer and its user record, for each feature's fields. The totals are written afterwards.</summary>
public sealed record LoggingIn(JsonObject Answer, JsonObject User);

/// <summary>The move is played and paid. The totals, the bets and the next best move of its answer are written afterwards.</summary>
public sealed record MovePlayed(int Bet, Outcome Outcome);

/// <summary>The player's level is already that of the next island, if there is one.</summary>
public sealed record IslandFinished(int Island);

/// <summary>Comes after every command that was not refused, before the player is stored.</summary>
public sealed record CommandDone;

/// <summary>The player doesn't want to be watched any more, and what was noted goes.</summary>
public sealed record ConsentRefused;

/// <summary>The village answers it.</summary>
public sealed class BuildableAsked
{
    public int Count { get; set; }
}

/// <summary>The terms on which the player plays now. Each feature that hears them may change them, but must not ask for them.</summary>
public sealed class Terms
{
    /// <summary>Rising.</summary>
    public List<int> Bets { get; set; } = [];

    /// <summary>Multiplies the coins of a move.</summary>
    public int CoinFactor { get; set; } = 1;

    /// <summary>Percent off the prices of the village.</summary>
    public int BuildDiscount { get; set; }

    /// <summary>The first tutorial runs: no pack drops, and no raid, boost or event may disturb the player.</summary>
    public bool IsTutorial { get; set; }

    public bool RefillsMoves { get; set; } = true;

    /// <summary>The best move, and the only one that is accepted.</summary>
    public ScriptedMove? Script { get; set; }
}

/// <summary>A swap, in either direction, and the colours that fall in after it: column by column, each from the bottom up.</summary>
public sealed record ScriptedMove(Move Swap, Symbol[] Refill);
