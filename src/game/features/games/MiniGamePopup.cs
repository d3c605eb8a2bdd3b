using Feature.Location;
using Vexo.App;
using Vexo.UI;

namespace Feature.Games;

/// <summary>The popup of a mini game. It has its own music, and shows its explanation when it is opened for the first time.</summary>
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

    // PlayTheme isn't called in OnDestroyed, because by then the next popup may have started its own music, which the theme would replace.
    public override void DestroyPopup()
    {
        LocationController.Instance.PlayTheme();
        base.DestroyPopup();
    }
}
