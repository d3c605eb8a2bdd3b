using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>What designers edit: the shared board rules, the game's numbers, and the fixed part of the user record.</summary>
public sealed record Tuning(BoardRules Rules, GameTuning Game, JsonObject User)
{
    public static Tuning Load(string contentFolder) => new(
        Read(Path.Combine(contentFolder, "rules", "board.json"), TuningJson.Default.BoardRules),
        Read(Path.Combine(contentFolder, "server", "game.json"), TuningJson.Default.GameTuning),
        Read(Path.Combine(contentFolder, "server", "user.json"), TuningJson.Default.JsonObject));

    private static T Read<T>(string path, JsonTypeInfo<T> type)
    {
        try
        {
            return JsonSerializer.Deserialize(File.ReadAllText(path), type) ?? throw new JsonException("The file holds nothing.");
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{path}: {fault.Message}", fault);
        }
    }
}

/// <summary>A cascade earns one grade of praise for each of the wave counts that it reaches.</summary>
public sealed record GameTuning(
    NewPlayerTuning NewPlayer,
    MovesTuning Moves,
    BoardOdds Board,
    int[] PraiseFromWaves,
    int PraiseForMix,
    ClawPrize[] ClawPrizes,
    Dictionary<string, int> FeatureLevels);

public sealed record NewPlayerTuning(string Name, long Coins, int Moves, int MaxMoves, int Shields, int MaxShields, bool IsDev)
{
    internal PlayerState Create(TimeProvider time) => new()
    {
        Name = Name,
        Created = time.GetUtcNow().UtcDateTime,
        Coins = new Tally { Total = Coins },
        Moves = new Tally { Total = Moves },
        Shields = new Tally { Total = Shields },
        MaxMoves = MaxMoves,
        MaxShields = MaxShields,
        IsDev = IsDev,
    };
}

public sealed record MovesTuning(int MovesPerRefill, int MinutesPerRefill, BetOption[] Bets)
{
    internal int[] BetsFor(PlayerState player) => [.. Bets.Where(bet => player.Moves.Total >= bet.FromMoves).Select(bet => bet.Bet)];
}

public sealed record BetOption(int Bet, int FromMoves);

/// <summary>The amount is multiplied by that of the claw's card pack.</summary>
public sealed record ClawPrize(Gift Gift, long Amount, int Weight) : IWeighted;

[JsonSourceGenerationOptions(
    GenerationMode = JsonSourceGenerationMode.Metadata,
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    UseStringEnumConverter = true,
    RespectRequiredConstructorParameters = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
[JsonSerializable(typeof(BoardRules))]
[JsonSerializable(typeof(GameTuning))]
[JsonSerializable(typeof(JsonObject))]
internal sealed partial class TuningJson : JsonSerializerContext;
