using Feature.Location;
using Vexo.App;
using Vexo.UI;

namespace Feature.Games;

/// <summary>The page of a mini game: it has music of its own, and explains itself at its first opening.</summary>
public abstract class MiniGamePopup(string music, string firstOpenKey, string outro) : PopupBase
{
    VexoButton _infoButton = null!;
    InfoPopup _infoPopup = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        PlayMusic(music, SoundController.PlaceFadeSeconds);
        _infoPopup.InitializeWith(_infoButton);
        if (ConstStoredPrefs.IsFirstTime(firstOpenKey))
            _infoPopup.TogglePopup(true);
    }

    public override void ClosePopup() => ClosePopup(outro);

    // Not left to the object's end: the next popup is set up before that, and would lose its own music.
    public override void DestroyPopup()
    {
        LocationController.Instance.PlayTheme();
        base.DestroyPopup();
    }
}
