/*
 * Keeps NextRefill, the date of the next moves, in step with the player's total. It needs no
 * timer: Schedule sets or clears the date after a command, and Collect works out from it how many
 * refills have come due. Answers get the date and the bets through WithCountdown, which BoardPlay
 * uses too.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Gives moves back over time, up to the player's maximum, even while the game is closed. Also sets the possible bets.</summary>
sealed class MoveRefill(MovesTuning tuning) : IFeature
{
    TimeSpan Interval => TimeSpan.FromMinutes(tuning.MinutesPerRefill);

    public void Map(FeatureMap map)
    {
        map.Command("match_three_game/update_moves", Collect);
        map.Hear<CommandDone>((call, _) => Schedule(call));
        map.Hear<Terms>((call, terms) =>
            terms.Bets.AddRange(tuning.Bets.Where(bet => call.Player.Moves.Total >= bet.FromMoves).Select(bet => bet.Bet)));
    }

    public JsonObject Collect(Call call)
    {
        Schedule(call);
        var (player, gain) = (call.Player, 0L);
        if (player.NextRefill is { } due && call.IsDue(due))
        {
            // Counts the due refill and each whole interval since. With a 60-minute interval and a
            // refill due 150 minutes ago, that is 1 + 2 = 3, leaving the grace aside.
            var refills = 1 + (call.Now + Call.Grace - due).Ticks / Interval.Ticks;
            gain = Math.Min(refills * tuning.MovesPerRefill, player.MaxMoves - player.Moves.Total);
            player.Moves.Add(gain);
            // Counts on from the old date, not from now, so the part of an interval already waited
            // isn't lost.
            player.NextRefill = due.AddTicks(refills * Interval.Ticks);
        }

        return WithCountdown(call, new JsonObject
        {
            ["movesDelta"] = gain,
            ["moves"] = player.Moves.Total,
            ["movesUpdateCount"] = player.Moves.UpdateCount,
            ["isUpdated"] = gain > 0,
            ["updatedCollectMovesTime"] = gain > 0 ? call.Now : null,
        });
    }

    /// <summary>Adds the date of the next refill and the possible bets to an answer.</summary>
    public JsonObject WithCountdown(Call call, JsonObject answer)
    {
        Schedule(call);
        answer["dateToCollectNextTime"] = call.Player.NextRefill;
        answer["minutesPerMovesCollect"] = tuning.MinutesPerRefill;
        answer["amountOfMovesPerMovesCollect"] = tuning.MovesPerRefill;
        answer["moveOptions"] = call.OfferBets();
        return answer;
    }

    /// <summary>
    /// A date in the past stays, because Collect counts the missed refills from it. A date more
    /// than one interval ahead is set anew.
    /// </summary>
    void Schedule(Call call)
    {
        var player = call.Player;
        if (player.Moves.Total >= player.MaxMoves || !call.Terms.RefillsMoves)
            player.NextRefill = null;
        else if (player.NextRefill is not { } next || !call.IsDue(next - Interval))
            player.NextRefill = call.Within(Interval, player.NextRefill ?? DateTime.MaxValue);
    }
}
