/*
 * Turns one player's data into the texts, colours, picture and medal of a row. SetUserPanel has to
 * run before SetAsSticky, because it hides the background that marks the sticky copy.
 */
using Feature.Location;
using Vexo;
using Vexo.Assets;

namespace Feature.Leaderboard;

/// <summary>A player's row in a ranking.</summary>
public class LeaderboardUserPanel : Component
{
    protected Label _starsCountText = null!;

    Label _rankingText = null!;
    Label _userNameText = null!;
    Image _userProfileImage = null!;
    Image _backgroundImage = null!;
    Color _localUserColor = Color.White;
    Color _otherUserColor = Color.White;
    SceneObject? _localUserMark;
    Image? _medalImage;
    Sprite[] _medals = [];

    public virtual void SetUserPanel(LeaderboardUserPanelData data)
    {
        // N0 writes whole numbers with group separators, so rank 1234 becomes "1,234." in an
        // English culture.
        _rankingText.Text = $"{data.ranking:N0}.";
        _userNameText.Text = Utils.GetPlayerName(data.playerData) ?? "";
        _starsCountText.Text = $"{data.starsCount:N0}";
        _rankingText.Color = _userNameText.Color = data.isLocalUser ? _localUserColor : _otherUserColor;
        _userProfileImage.ShowPlayer(data.playerData);
        _backgroundImage.Object.SetActive(false);
        _localUserMark?.SetActive(data.isLocalUser);

        // Rank 1 takes the medal at index 0. With three medals, rank 4 asks for index 3 and gets
        // null, as does rank 0 with index -1, and the medal image is then hidden.
        var medal = _medals.ElementAtOrDefault(data.ranking - 1);
        _medalImage?.Object.SetActive(medal != null);
        _medalImage?.Sprite = medal;
    }

    public void SetAsSticky() => _backgroundImage.Object.SetActive(true);

    public class LeaderboardUserPanelData
    {
        public required PlayerData playerData { get; init; }
        public int ranking { get; init; }
        public int starsCount { get; init; }
        public bool isLocalUser { get; init; }
    }
}
