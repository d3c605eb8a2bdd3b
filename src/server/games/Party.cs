using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <param name="Stages">The prizes of each stage, from which three different gifts are drawn.</param>
sealed record PartyNumbers(double MinutesBetweenStages, double HoursBetweenParties, Prize[][] Stages) : IChecked
{
    public const int Gifts = 3;

    public void Check(NumberCheck check)
    {
        check.Positive(MinutesBetweenStages);
        check.Positive(HoursBetweenParties);
        check.That(Stages.Length > 0, "stages: needs one.");
        check.That(Stages.All(stage => stage.All(prize => prize.Gift != Gift.Shield)), "stages: a gift shows one prize, shields make two.");
        check.That(
            Stages.All(stage => stage.Distinct().Count(prize => prize is { Gift: not Gift.PickAxe, Weight: > 0 }) >= Gifts),
            $"stages: each needs {Gifts} different prizes besides pick-axes.");
    }
}

sealed class PartyState
{
    public int Stage { get; set; }

    /// <summary>When the next stage opens. After the last stage, when the next party can begin.</summary>
    public DateTime Next { get; set; }
}

/// <summary>
/// Party time: the player picks one of three gifts at each stage. The next party begins at a login, because only a login tells the client
/// of it.
/// </summary>
sealed class Party(PartyNumbers numbers) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State<PartyState>("party");
        map.Command("party_time/get_party_time_data", Describe);
        map.Command("party_time/collect_party_time_prize", Collect);
        map.Hear<TimePassed>((call, _) => CatchUp(call, call.State<PartyState>()));
        map.Hear<LoggingIn>(Announce);
    }

    bool IsOver(PartyState party) => party.Stage >= numbers.Stages.Length;

    bool IsDue(Call call, PartyState party) => !IsOver(party) && call.IsDue(party.Next);

    DateTime? NextStage(Call call, PartyState party) => IsOver(party) || call.IsDue(party.Next) ? null : party.Next;

    TimeSpan Pause(PartyState party) =>
        IsOver(party) ? TimeSpan.FromHours(numbers.HoursBetweenParties) : TimeSpan.FromMinutes(numbers.MinutesBetweenStages);

    void CatchUp(Call call, PartyState party) => party.Next = call.Within(Pause(party), party.Next);

    void Announce(Call call, LoggingIn login)
    {
        var party = call.State<PartyState>();
        if (IsOver(party) && call.IsDue(party.Next))
            party.Stage = 0;
        login.User["isPartyTimeAvailable"] = !IsOver(party);
        login.User["isCompletedPartyTime"] = IsOver(party);
        login.User["partyTimeNextCollectDate"] = NextStage(call, party);
    }

    JsonObject Describe(Call call)
    {
        call.RequireOpen(Gate.PartyTime);
        var party = call.State<PartyState>();
        return new JsonObject
        {
            ["isCollectAvailable"] = IsDue(call, party),
            ["nextCollectDate"] = NextStage(call, party),
            ["stageIndex"] = party.Stage,
            ["numberOfStages"] = numbers.Stages.Length,
        };
    }

    JsonObject Collect(Call call)
    {
        call.RequireOpen(Gate.PartyTime);
        var (party, picked) = (call.State<PartyState>(), call.Index("collectIndex", PartyNumbers.Gifts));
        call.Require(IsDue(call, party), "The next gift isn't there yet.");

        var (stage, gifts) = (party.Stage++, new List<Prize>());
        var prizes = Catalogue.Goods(call, numbers.Stages[stage]);
        while (gifts.Count < PartyNumbers.Gifts)
            gifts.Add(call.Random.Draw(prizes.Except(gifts).ToArray()));

        // OfUse may turn coins into a prize that the stage also has. If OfUse were called before the draw, there might be fewer than three
        // different prizes to draw from.
        gifts = gifts.ConvertAll(gift => Catalogue.OfUse(call, gift));
        party.Next = call.Now + Pause(party);
        return new JsonObject
        {
            ["availablePrizeDataCollected"] = call.Grant(gifts[0], "party_time", Delivery.Pushed),
            ["availablePrizeDataNotCollected"] = Wire.List(gifts.Skip(1), gift => Prize.Show([gift])),
            ["nextCollectDate"] = NextStage(call, party),
            ["collectIndex"] = picked,
            ["isLastRound"] = IsOver(party),
            ["stageIndex"] = stage,
            ["numberOfStages"] = numbers.Stages.Length,
        };
    }
}
