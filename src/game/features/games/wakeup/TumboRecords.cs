using Feature.Location;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;

namespace Feature.Tumbo;

public enum TumboGameState { Locked, Playable, Cooldown }

public sealed class TumboData : ConvertableObject
{
    const int LockedCode = 1;

    public bool isSuccess { get; set; }

    /// <summary>For each stage of the game, the multiplier of the coins and the speed of the ring of lights.</summary>
    public List<MultiplesAndSpeedsByClickIndex> multiplesAndSpeedsByClickIndex { get; set; } = [];
    public MultiplesAndSpeedsByClickIndex? currentMultipleAndSpeed { get; set; }
    public long currentCoins { get; set; }

    /// <summary>The friends in the ring, in the order of its lights.</summary>
    public List<FriendData> friendsData { get; set; } = [];
    public bool isCollectAvailable { get; set; }
    public bool isClickTumboAvailable { get; set; }
    public bool isStartTumboAvailable { get; set; }

    /// <summary>How many friends the ring has stopped at so far. This is also the index of the current stage.</summary>
    public int numberOfFriendsClicked { get; set; }
    public int numberOfFriends { get; set; }
    public int numberOfFriendsRequired { get; set; }
    public int code { get; set; }
    public int keyOpeningIndex { get; set; }
    public DateTime nextDate { get; set; }
    public bool? isUserHaveFriendRequests { get; set; }

    public TumboGameState GetGameState() => code == LockedCode ? TumboGameState.Locked
        : isCollectAvailable || isClickTumboAvailable ? TumboGameState.Playable
        : TumboGameState.Cooldown;

    public bool CanCollect() => isCollectAvailable && !isClickTumboAvailable;

    public bool CanContinue() => isClickTumboAvailable && !isCollectAvailable;

    /// <summary>The index in <see cref="friendsData"/> of the light that shows the key, or -1 if none does.</summary>
    public int GetKeyFriendIndex() => friendsData.FindIndex(friend => friend.isKey);

    public bool IsInKeyStage() => GetKeyFriendIndex() >= 0;

    public bool IsAnyPendingFriendRequests() => isUserHaveFriendRequests == true;

    public string GetFriendsAmountText() => $"{numberOfFriends}/{numberOfFriendsRequired}";

    public float GetSpeed() => multiplesAndSpeedsByClickIndex[numberOfFriendsClicked].speed;

    public int GetCurrentMultiplier() => numberOfFriendsClicked == 0 ? 1 : multiplesAndSpeedsByClickIndex[numberOfFriendsClicked].multiple;
}

public sealed class MultiplesAndSpeedsByClickIndex
{
    public int multiple { get; set; }
    public float speed { get; set; }
}

public sealed class FriendData : PlayerData
{
    public bool isClicked { get; set; }
    public bool isKey { get; set; }
}

public sealed class TumboClickRequest : ConvertableObject
{
    public int clickIndex { get; set; }
}

public sealed class CollectRewardData : ConvertableObject
{
    public bool isSuccess { get; set; }
    public WinningTumbo? vexoCoinsResult { get; set; }
    public int? numberOfAvailableBuildingToBuild { get; set; }

    /// <summary>
    /// The prizes in the chest that opens at the end of the game. Only their number is used, because the server sends the prizes themselves
    /// in separate messages.
    /// </summary>
    public List<Message> readMessagesResult { get; set; } = [];
    public List<FriendData>? friendsClicked { get; set; }
    public int multiple { get; set; }
    public int numberOfFriends { get; set; }
    public int numberOfMaxFriends { get; set; }
    public DateTime? nextDate { get; set; }

    public int GetNumberOfMissingFriends() => Math.Max(0, numberOfMaxFriends - numberOfFriends);
}

public sealed class WinningTumbo : MatchData.Winnings
{
    public long vexoCoinsBeforeMultiple { get; set; }
    public long vexoCoinsDelta { get; set; }
}

public sealed class IsTumboAvailableResponse : ConvertableObject
{
    public bool isTumboAvailableByNumberOfFriends { get; set; }
}
