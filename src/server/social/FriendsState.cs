namespace Gemtide.Server;

/// <summary>All ids are those of the cast.</summary>
public sealed class FriendsState
{
    public List<long> Friends { get; set; } = [];

    /// <summary>Those who have asked the player.</summary>
    public List<long> Requests { get; set; } = [];
    public DateTime NextRequest { get; set; }

    /// <summary>Those whom the player has asked.</summary>
    public List<AskedCaptain> Asked { get; set; } = [];

    /// <summary>Declined or removed, the latest last. They come up again only when nobody else is left.</summary>
    public List<long> Dropped { get; set; } = [];

    /// <summary>Those who came by the player's link. They count for ever, also once they are removed.</summary>
    public List<long> Invited { get; set; } = [];

    /// <summary>When each link that is still out will be taken, the earliest first.</summary>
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

    /// <summary>Those who have nothing to do with the player yet, in an order that stays the same from call to call.</summary>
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
