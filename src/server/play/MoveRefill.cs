using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Moves come back over time, up to the player's maximum, also while the game is closed.</summary>
internal sealed class MoveRefill(MovesTuning tuning, TimeProvider time)
{
    // The client asks exactly on time by its own clock.
    private static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);

    private TimeSpan Interval => TimeSpan.FromMinutes(tuning.MinutesPerRefill);
    private DateTime Now => time.GetUtcNow().UtcDateTime;

    /// <summary>Starts or stops the countdown. It is never longer than one interval, whatever was done to the clock.</summary>
    public void Schedule(PlayerState player)
    {
        if (player.Moves.Total >= player.MaxMoves)
            player.NextRefill = null;
        else if (player.NextRefill is null || player.NextRefill > Now + Interval + Grace)
            player.NextRefill = Now + Interval;
    }

    public JsonObject Collect(PlayerState player)
    {
        Schedule(player);
        var gain = 0L;
        if (player.NextRefill is { } due && due <= Now + Grace)
        {
            var refills = 1 + (Now + Grace - due).Ticks / Interval.Ticks;
            gain = Math.Min(refills * tuning.MovesPerRefill, player.MaxMoves - player.Moves.Total);
            player.Moves.Add(gain);
            player.NextRefill = due.AddTicks(refills * Interval.Ticks);
        }

        return WithCountdown(player, new JsonObject
        {
            ["movesDelta"] = gain,
            ["moves"] = player.Moves.Total,
            ["movesUpdateCount"] = player.Moves.UpdateCount,
            ["isUpdated"] = gain > 0,
            ["updatedCollectMovesTime"] = gain > 0 ? Now : null,
        });
    }

    /// <summary>Adds the next refill and the bets to an answer.</summary>
    public JsonObject WithCountdown(PlayerState player, JsonObject answer)
    {
        Schedule(player);
        answer["dateToCollectNextTime"] = player.NextRefill;
        answer["minutesPerMovesCollect"] = tuning.MinutesPerRefill;
        answer["amountOfMovesPerMovesCollect"] = tuning.MovesPerRefill;
        answer["moveOptions"] = Wire.List(tuning.BetsFor(player));
        return answer;
    }
}
