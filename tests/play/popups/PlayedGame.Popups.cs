using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Waits until the popup is open and its opening animation is over.</summary>
    public void ShowsPopup(string name)
    {
        Until(() => PopupManager.Instance.CurrentPopup?.popupName == name, what: $"the popup {name} is shown");
        Pass(0.5f);
    }

    public void UntilNoPopup() => Until(() => PopupManager.Instance.IsPopupManagerIdle() && !PopupManager.IsAnyPopupInQueue());

    /// <summary>Taps the button, and waits until no popup is open or waiting.</summary>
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

    /// <summary>Checks that each of these texts occurs in a logged error, and that there are no other errors.</summary>
    public void HasLogged(params string[] pieces)
    {
        Assert.All(pieces, piece => Assert.Contains(Errors, error => error.Contains(piece)));
        Assert.All(Errors, error => Assert.Contains(pieces, error.Contains));
    }
}
