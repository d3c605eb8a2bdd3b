using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>What has happened in a raid by a captain, who is a made-up player. The client knows the kinds by their numbers.</summary>
public enum RaidKind { Attacked, Shielded, Stolen }

sealed record Raid(string Id, long Captain, DateTime At, RaidKind Kind, int Building = 0, long Coins = 0, bool IsAvenged = false);

/// <summary>A captain whom the player has attacked, and when the captain will strike back.</summary>
sealed record Grudge(long Captain, DateTime Due);

sealed class RaiderState
{
    /// <summary>When the captains last had a chance to raid the player: at a login or after a move.</summary>
    public DateTime? LastSeen { get; set; }
    public Grudge? Grudge { get; set; }

    /// <summary>The captains' raids on the player, the oldest first.</summary>
    public List<Raid> History { get; set; } = [];
    public int RaidCount { get; set; }

    /// <summary>Whether the player was raided while away, and hasn't looked at the list of raids since.</summary>
    public bool HasNews { get; set; }

    public void Avenge(long captain) =>
        History = History.ConvertAll(raid => raid.Captain == captain ? raid with { IsAvenged = true } : raid);
}

/// <summary>
/// The captains, who are made-up players, raid a player who has been away or has attacked them. They come only at a login or right after a
/// move: while the player looks at the village, the client wouldn't show the damage.
/// </summary>
sealed class Raiders(RaidNumbers numbers) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State<RaiderState>("raiders");
        map.Command("village/get_history", ReadNews);
        map.Command("village/get_history_before_attack", call => History(call, raid => !raid.IsAvenged));
        map.Hear<AttackMade>(BearGrudge);
        map.Hear<LoggingIn>((call, login) =>
        {
            CatchUp(call);
            login.User["isUserHistoryEmpty"] = !call.State<RaiderState>().HasNews;
        });

        // A move that wins a card pack brings no raid: the client applies the move's totals only after showing the pack, and they would
        // overwrite what a raid has changed meanwhile.
        map.Hear<MovePlayed>((call, move) =>
        {
            if (move.Outcome.Pack is null)
                CatchUp(call);
        });
    }

    static JsonObject ReadNews(Call call)
    {
        call.State<RaiderState>().HasNews = false;
        return History(call, _ => true);
    }

    static JsonObject History(Call call, Func<Raid, bool> isListed) => new()
    {
        ["userHistory"] = Wire.List(
            call.State<RaiderState>().History.Where(isListed).Reverse()
                .Join(call.Captains, raid => raid.Captain, captain => captain.Id, (raid, captain) => (raid, captain)),
            entry => Describe(entry.raid, entry.captain)),
    };

    static JsonObject Describe(Raid raid, Captain raider)
    {
        var entry = raider.Profile();
        entry["uniqueId"] = raid.Id;
        entry["type"] = (int)raid.Kind;
        entry["nowDate"] = raid.At;
        entry["buildingIndex"] = raid.Building;
        entry["vexoCoinsDelta"] = -raid.Coins;
        return entry;
    }

    void BearGrudge(Call call, AttackMade attack)
    {
        if (!attack.WasBlocked && !call.Terms.IsTutorial && call.Random.NextDouble() < numbers.Raiders.StrikeBackChance)
            call.State<RaiderState>().Grudge ??= new Grudge(attack.Captain, call.Now.AddMinutes(numbers.Raiders.StrikeBackMinutes));
    }

    void CatchUp(Call call)
    {
        var state = call.State<RaiderState>();
        var since = call.Past(state.LastSeen ?? call.Now);
        state.LastSeen = call.Now;
        if (state.Grudge is { } held)
            state.Grudge = held with { Due = call.Within(TimeSpan.FromMinutes(numbers.Raiders.StrikeBackMinutes), held.Due) };

        // A captain who wants to strike back makes the first raid after the player's absence. If no other raid is due, this captain comes
        // alone.
        var times = numbers.Raiders.AfterHours.Select(since.AddHours).Where(time => time <= call.Now).Order().ToList();
        var grudge = state.Grudge?.Due <= call.Now ? state.Grudge : null;
        if (grudge is not null && times.Count == 0)
            times.Add(call.IsLogin && grudge.Due > since ? grudge.Due : call.Now);
        if (times.Count == 0 || call.Terms.IsTutorial)
            return;

        if (grudge is not null)
            state.Grudge = null;
        foreach (var (turn, time) in times.Index())
        {
            var raider = call.Captain(turn == 0 ? grudge?.Captain : null) ?? numbers.DrawNeighbour(call);
            var visit = new Raid($"{call.Player.Id}-{++state.RaidCount}", raider.Id, time, RaidKind.Attacked);
            if ((turn == 1 ? Steal(call, visit) : Attack(call, visit)) is { } raid)
                Report(call, raid, raider);
        }
    }

    static Raid? Attack(Call call, Raid visit)
    {
        var village = call.State<VillageState>();
        int[] whole = [.. village.Buildings.Index().Where(at => at.Item is { Level: > 0, IsDamaged: false }).Select(at => at.Index)];
        if (whole.Length == 0)
            return null;

        var building = whole[call.Random.Next(whole.Length)];
        if (call.Player.Shields.Total > 0)
        {
            call.Player.Shields.Add(-1);
            return visit with { Kind = RaidKind.Shielded, Building = building };
        }

        village.Damage(building, visit.Captain);
        return visit with { Building = building };
    }

    Raid? Steal(Call call, Raid visit)
    {
        var percent = call.Random.GetItems(numbers.Raiders.StolenPercents, 1)[0];
        var coins = call.Player.Coins.Total * percent / 100 / RaidNumbers.CoinStep * RaidNumbers.CoinStep;
        call.Player.Coins.Add(-coins);
        return coins > 0 ? visit with { Kind = RaidKind.Stolen, Coins = coins } : null;
    }

    void Report(Call call, Raid raid, Captain raider)
    {
        var (player, state) = (call.Player, call.State<RaiderState>());
        state.History = [.. state.History.Append(raid).TakeLast(numbers.Raiders.HistoryLength)];
        if (call.IsLogin)
        {
            state.HasNews = true;
            return;
        }

        // Describe puts the raider's totals into "winnings", but the client takes them for the player's own. So the player's totals replace
        // them. Coins are left out, because the answer to the move brings their new total.
        var push = Describe(raid, raider);
        push["winnings"] = new JsonObject
        {
            ["shields"] = player.Shields.Total,
            ["shieldsUpdateCount"] = player.Shields.UpdateCount,
        };
        call.Push("add_history_item", push);
    }
}
