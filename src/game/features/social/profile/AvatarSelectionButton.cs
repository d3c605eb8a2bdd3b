using Vexo.Assets;
using Vexo.UI;

namespace Feature.EditProfile;

public sealed class AvatarSelectionButton : Component
{
    Image _image = null!;
    VexoButton _button = null!;

    /// <summary>
    /// <see cref="Select"/>: the player has just chosen this picture. <see cref="Selected"/>: it is the player's picture on the server.
    /// </summary>
    public enum AvatarButtonState { Select, Selected, UnSelected }

    public AvatarData? Data { get; private set; }

    public void Initialize(AvatarData avatarData, Action<AvatarData> onAvatarSelectedCallback)
    {
        Data = avatarData;
        Name = $"avatar-{avatarData.avatarId}";
        _image.Sprite = avatarData.sprite;
        _button.AddListener(() => onAvatarSelectedCallback(avatarData));
    }

    public int? GetAvatarId() => Data?.avatarId;

    public void SetState(AvatarButtonState state) =>
        _button.PlayButtonAnimation(state == AvatarButtonState.UnSelected ? "Reset" : state.ToString());
}
