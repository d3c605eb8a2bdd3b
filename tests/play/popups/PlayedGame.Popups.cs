using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Plays until the popup has opened and stands still.</summary>
    public void ShowsPopup(string name)
    {
        Until(() => PopupManager.Instance.CurrentPopup?.popupName == name, what: $"the popup {name} is shown");
        Pass(0.5f);
    }

    public void UntilNoPopup() => Until(() => PopupManager.Instance.IsPopupManagerIdle() && !PopupManager.IsAnyPopupInQueue());

    /// <summary>Taps the button, and plays until no popup is left.</summary>
    public void CloseBy(string button)
    {
        Tap(button);
        UntilNoPopup();
    }

    public void Relogin()
    {
        var before = Loadings;
        GameManager.Instance.InvokeRelogin();
        Until(() => Loadings > before);
        UntilLoaded();
    }

    /// <summary>These errors and no others have been logged, each known by a piece of its text.</summary>
    public void HasLogged(params string[] pieces)
    {
        Assert.All(pieces, piece => Assert.Contains(Errors, error => error.Contains(piece)));
        Assert.All(Errors, error => Assert.Contains(pieces, error.Contains));
    }
}
