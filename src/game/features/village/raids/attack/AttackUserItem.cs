using Vexo.Assets;
using Vexo.UI;
using static Feature.Location.AttackListPopup;

namespace Feature.Location;

/// <summary>A row in the list of targets. The row for a random player shows neither stars nor a picture.</summary>
public sealed class AttackUserItem : Component
{
    const string ATTACK = "Attack";
    const string REVENGE = "Revenge";

    Label _playerNameText = null!;
    Label? _playerStarsText;
    Image? _playerAvatarImage;
    Label _actionButtonText = null!;
    VexoButton _actionButton = null!;

    /// <summary>Raised when the row's button is pressed. The argument is the guid of the row's player.</summary>
    public event Action<long>? OnUserClickedEvent;

    public void InitUserItem(PlayerData player, PanelType panelType)
    {
        _playerNameText.Text = Vexo.Utils.GetPlayerName(player) ?? "";
        _playerStarsText?.Text = $"{player.winnings?.stars ?? 0:N0}";
        _playerAvatarImage?.ShowPlayer(player);
        _actionButtonText.Text = panelType == PanelType.Friends ? ATTACK : REVENGE;
        _actionButton.AddListener(() => OnUserClickedEvent?.Invoke(player.guid));
    }
}
