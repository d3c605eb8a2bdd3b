using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <param name="Tasks">One list of tasks for each panel of the popup.</param>
/// <param name="GiftPercents">Where the gifts stand on each round's bar.</param>
/// <param name="RankPrizes">The prizes of each rank, the first rank first.</param>
/// <param name="Pictures">
/// The event's own pictures, by the client's key for each. For a key that is missing here, the client shows its built-in picture.
/// </param>
sealed record TournamentNumbers(
    string Name,
    string Motto,
    double Hours,
    TournamentTask[][] Tasks,
    int[] GiftPercents,
    TournamentRound[] Rounds,
    Deck ChestColour,
    Prize[][] RankPrizes,
    RivalNumbers Rivals,
    Dictionary<string, string> Pictures) : IChecked
{
    const int Panels = 3;
    const int MostChestPrizes = 3;

    public void Check(NumberCheck check)
    {
        check.Positive(Hours);
        check.That(ChestColour != Deck.None, "chestColour: the chest has one.");
        check.That(Tasks.Length == Panels, $"tasks: needs {Panels} lists.");
        check.That(
            GiftPercents is [.., 100] && GiftPercents.Prepend(0).Zip(GiftPercents).All(pair => pair.First < pair.Second),
            "giftPercents: must rise to 100.");
        check.That(
            Rounds.All(round => round.Points > 0 && round.Gifts.Length == GiftPercents.Length && round.Gifts.All(gift => gift.Length > 0)),
            "rounds: each needs points, and prizes for each gift.");
        check.That(Rounds is [.., { Gifts: [.., { Length: <= MostChestPrizes }] }], $"rounds: the last gift holds 1 to {MostChestPrizes}.");
        check.That(RankPrizes.Length > Rivals.Count && RankPrizes.All(prizes => prizes.Length > 0), "rankPrizes: each rank needs a prize.");
        check.That(Rivals.Count <= check.Numbers<CastNumbers>().Names.Length, "rivals: there are not as many captains.");
        foreach (var (name, picture) in Pictures)
            check.Picture(picture, $"pictures.{name}");
    }
}

sealed record TournamentRound(int Points, Prize[][] Gifts);

enum Deed { Chips, Attack, Steal }

/// <summary>A task that can be repeated. If it counts removed chips, each chip counts as 3 in a move with a bet of 3.</summary>
sealed record TournamentTask(string Text, Deed Deed, int Count, int Points, Symbol[]? Symbols = null) : IChecked
{
    public void Check(NumberCheck check) => check.That(
        Count > 0 && Points > 0 && Deed == Deed.Chips == Symbols is [_, ..] && Symbols?.Any(check.Numbers<BoardRules>().Lacks) != true,
        "needs a count and points, and symbols that fall if it counts chips.");
}

/// <summary>The rivals finish with FewestPoints to MostPoints, most of them nearer to FewestPoints.</summary>
sealed record RivalNumbers(int Count, int FewestPoints, int MostPoints) : IChecked
{
    public void Check(NumberCheck check) =>
        check.That(Count > 1 && FewestPoints > 0 && MostPoints > FewestPoints, "needs rivals and points.");
}
