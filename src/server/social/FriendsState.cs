namespace Gemtide.Server;

/// <summary>The player's friends and friend requests. All ids are those of made-up players, the captains.</summary>
public sealed class FriendsState
{
    public List<long> Friends { get; set; } = [];

    /// <summary>The captains who have asked for the player's friendship.</summary>
    public List<long> Requests { get; set; } = [];
    public DateTime NextRequest { get; set; }

    /// <summary>The captains whom the player has asked for their friendship.</summary>
    public List<AskedCaptain> Asked { get; set; } = [];

    /// <summary>Captains whom the player declined or removed, the latest last. They are suggested again when nobody else is left.</summary>
    public List<long> Dropped { get; set; } = [];

    /// <summary>
    /// The captains who came by the player's invitation link. They count for the final reward even if they aren't friends any more.
    /// </summary>
    public List<long> Invited { get; set; } = [];

    /// <summary>For each open invitation link, the time at which a captain will use it. The earliest comes first.</summary>
    public List<DateTime> Links { get; set; } = [];
    public List<Perk> Perks { get; set; } = [];
    public bool HasFinalReward { get; set; }

    internal void Befriend(long id)
    {
        Requests.Remove(id);
        Asked.RemoveAll(asked => asked.Id == id);
        Dropped.Remove(id);
        if (!Friends.Contains(id))
            Friends.Add(id);
    }

    /// <summary>
    /// The captains who aren't friends and have no open request. Dropped captains come last; the others always keep the same order.
    /// </summary>
    internal IEnumerable<Captain> Strangers(Call call) => call.Captains
        .ExceptBy([.. Friends, .. Requests, .. Asked.Select(asked => asked.Id)], captain => captain.Id)
        .OrderBy(captain => Dropped.IndexOf(captain.Id))
        .ThenBy(captain => (captain.Id + call.Player.Id) * 37 % 61);
}

public sealed record AskedCaptain(long Id, DateTime Accepts);

public sealed record Perk(long Friend, DateTime Date)
{
    internal string Id => $"perk-{Friend}";
}
