using System.Text.Json.Nodes;

namespace Gemtide.Server;

// The player can redeem spare copies of cards. The stars on these copies fill a bar. Each time it is full, a round ends and the player gets
// prizes. These stars aren't added to the player's own stars (Player.Stars).
sealed partial class Album
{
    const string RedeemSource = "redeem_stamps";

    int SpareStars(AlbumState album) => _cards.Sum(card => Math.Max(0, album.CopiesOf(card) - 1) * card.Stars);

    int StarsInRound(AlbumState album) => (int)(album.RedeemedStars % numbers.StarsPerRound);

    Prize[] RoundPrizes(Call call, AlbumState album) =>
    [
        .. numbers.RedeemRounds[album.RedeemedStars / numbers.StarsPerRound % numbers.RedeemRounds.Length]
            .Select(prize => Catalogue.OfUse(call, prize)),
    ];

    JsonObject DescribeRedeeming(Call call, AlbumState album) => new()
    {
        ["numberOfStarsInRound"] = StarsInRound(album),
        ["numberOfStarsToCompleteRound"] = numbers.StarsPerRound,
        ["numberOfStarsToRedeem"] = SpareStars(album),
        ["code"] = SpareStars(album) > 0 ? 0 : 1,
        ["redeemLocationOnBar"] = 100f * StarsInRound(album) / numbers.StarsPerRound,
        ["availablePrizesData"] = Prize.Show(RoundPrizes(call, album)),
    };

    JsonObject Redeem(Call call)
    {
        var album = call.State<AlbumState>();
        var left = SpareStars(album);
        call.Require(left > 0, "There are no spare cards.");
        album.Copies = album.Copies.ToDictionary(held => held.Key, _ => 1);

        var rounds = new JsonArray();
        while (left > 0)
        {
            var (start, prizes) = (StarsInRound(album), RoundPrizes(call, album));
            var stars = Math.Min(left, numbers.StarsPerRound - start);
            (left, album.RedeemedStars) = (left - stars, album.RedeemedStars + stars);
            if (start + stars == numbers.StarsPerRound)
                call.Grant(prizes, RedeemSource, Delivery.Pushed);
            rounds.Add(new JsonObject
            {
                ["numberOfStarsUserStartedTheRound"] = start,
                ["numberOfStarsUserFinishedTheRedeem"] = start + stars,
                ["numberOfStarsToCompleteTheRound"] = numbers.StarsPerRound,

                // What the client shows at the end of this round: the next round's prizes if stars are left for it, otherwise this round's.
                ["availablePrizesData"] = Prize.Show(left > 0 ? RoundPrizes(call, album) : prizes),
            });
        }
        return new JsonObject { ["completedRoundsArrayForUI"] = rounds };
    }
}
