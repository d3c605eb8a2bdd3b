using Feature.Location;
using Vexo.App;
using Vexo.Services;

namespace Feature.FriendsAndPerk;

public sealed class FriendsAndPerksData : ConvertableObject
{
    public bool isFinalRewardAvailableToCollect { get; set; }
    public List<Message>? availablePrizeIdsInviteFriendFinalReward { get; set; }
    public int currentOfInviteFriendsToWinFinalReward { get; set; }
    public int totalInviteFriendsToWinFinalReward { get; set; }
    public bool isFinalRewardCollected { get; set; }
    public int minLevelSendReward { get; set; }
    public List<FriendData>? friendsRequests { get; set; }
    public List<FriendData>? friendsSuggestions { get; set; }

    /// <summary>The player's friends. In spite of the name, these are whole records and not ids.</summary>
    public List<FriendData>? friendsIds { get; set; }
    public List<PerksPrize>? perksPrizes { get; set; }
}

public sealed class FriendData : PlayerData
{
    public long _id { get; set; }
    public int numberOfMutualFriends { get; set; }
}

/// <summary>
/// The reward for inviting a friend. When the player claims it, the server sends the prize in a message with the same id.
/// </summary>
public sealed class PerksPrize : Message
{
    public FriendData friendData { get; set; } = new();
    public DateTime date { get; set; }
}

public sealed class ProgressionDataRequest : ConvertableObject
{
    public List<string> fbIds { get; set; } = [];
}

public sealed class GeneralFriendRequest : ConvertableObject
{
    public long friendUserId { get; set; }
}

public class FriendsGeneralResponse : ReadMessagesResult
{
    public bool isSuccess { get; set; }
}

public sealed class AcceptFriendResponse : FriendsGeneralResponse
{
    public List<FriendData>? friendsListWithInfoDataAfterUpdate { get; set; }
}

public sealed class FriendInviteResponse : ConvertableObject
{
    public string? url { get; set; }
}

public sealed class ReadMessageRequest : ConvertableObject
{
    public string _id { get; set; } = "";
}

public sealed class ReadMessageResponse : ConvertableObject;

/// <summary>
/// The message that the server sends when another player accepts this player's friend request. The name is the other player's.
/// </summary>
public sealed class FriendUserData : ConvertableObject
{
    public string? name { get; set; }
}
