/*
 * Hands a ChestData to the chest object, which runs the opening and the collecting and then calls
 * back here, so that the popup closes with its outro animation.
 */
using Vexo.App;

namespace Vexo.UI;

public sealed class ChestOpeningExperiencePopup : PopupBase
{
    ChestObject _chestObject = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (popupData is not ChestObject.ChestData chest)
        {
            VexoLog.LogError("ChestOpeningExperiencePopup: Error showing popup!");
            DestroyPopup();
            return;
        }

        _chestObject.InitChestPopup(chest, _popupAnimator);
        _chestObject.SetOnClosePopupCallback(() => ClosePopup("ChestOpeningExperience_Outro"));
    }
}
