/*
 * Lets the player submit a new name and avatar together. The two updates run one after the other,
 * and the popup closes only if both report success; otherwise it stays open for another try.
 */
using Vexo.Assets;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.EditProfile;

public sealed class ShowEditProfilePopupCommand() : GetPopupCommand(PopupsNames.EDIT_PROFILE_POPUP, AssetBundleType.Edit_Profile_Popup);

public sealed class EditProfilePopup : PopupBase
{
    EditName _editName = null!;
    AvatarSelection _avatarSelection = null!;
    VexoButton _submitButton = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _submitButton.AddListener(() => OnSubmitButtonClicked().Forget());
    }

    protected override void OnDestroyed()
    {
        ProfileSpritesService.UnloadAssets();
        base.OnDestroyed();
    }

    async Task OnSubmitButtonClicked()
    {
        // Blocks a second submit while the requests are running.
        _submitButton.Interactable = false;
        var isNameTaken = await _editName.UpdateUserName();
        // Runs even if the name was refused, so one failure doesn't hold back the other change.
        var isAvatarTaken = await _avatarSelection.UpdateAvatar();
        // The popup may have been destroyed during the waits, so its controls are left alone then.
        if (IsDestroyed)
            return;

        if (isNameTaken && isAvatarTaken)
            ClosePopup();
        else
            _submitButton.Interactable = true;
    }
}
