using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Computes from a sum of points which round of the tournament the player is in, and which gifts they have reached.</summary>
sealed class Course(TournamentNumbers numbers)
{
    public int Rounds => numbers.Rounds.Length;

    public int CompletedRounds(int points) => Enumerable.Range(1, Rounds).Count(round => StartOf(round) <= points);

    /// <summary>The round, counted from 0, in which these points lie. When all rounds are done, it stays the last one.</summary>
    public int RoundAt(int points) => Math.Min(CompletedRounds(points), Rounds - 1);

    public int PointsIn(int round, int points) => Math.Clamp(points - StartOf(round), 0, numbers.Rounds[round].Points);

    public double PercentOf(int round, int points) => 100.0 * PointsIn(round, points) / numbers.Rounds[round].Points;

    public Prize[][] GiftsPassed(int points) =>
    [
        .. numbers.Rounds.SelectMany((round, index) =>
            round.Gifts.Where((_, gift) => PercentOf(index, points) >= numbers.GiftPercents[gift])),
    ];

    public JsonArray GiftPoints() => Wire.List(numbers.GiftPercents, percent => new JsonObject { ["locationOnBar"] = percent });

    /// <summary>How the client's progress bar moves, round by round, when the points rise from one sum to another.</summary>
    public JsonArray Steps(int from, int to) => Wire.List(Enumerable.Range(RoundAt(from), RoundAt(to) - RoundAt(from) + 1), round =>
        new JsonObject
        {
            ["locationStartedTheRound"] = PercentOf(round, from),
            ["locationFinishedTheRound"] = PercentOf(round, to),
            ["isLockedRound"] = round == 0,
            ["rewardsMainBar"] = GiftPoints(),
        });

    int StartOf(int round) => numbers.Rounds.Take(round).Sum(earlier => earlier.Points);
}
