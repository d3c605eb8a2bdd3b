/*
 * Plays a sound when the popup is switched on; the base class does the toggling itself.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

public sealed class CollectionsAlbumInfoPopup : InfoPopup
{
    public override void TogglePopup(bool state)
    {
        if (state)
            SoundManager.PlaySound("CollectionsAlbumInformationPopup");
        base.TogglePopup(state);
    }
}
