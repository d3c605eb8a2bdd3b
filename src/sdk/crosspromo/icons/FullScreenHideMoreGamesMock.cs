namespace Pelagon.CrossPromo.MockUI;

/// <summary>
/// A stand-in for the control that closes the More Games page. A click on the first button
/// among its children raises Clicked and destroys the object.
/// </summary>
public sealed class FullScreenHideMoreGamesMock : Component
{
    public event Action? Clicked;

    protected override void OnCreated() => this.GetInChildren<UiButton>()?.Clicked.Add(() =>
    {
        Guarded.Each(Clicked);
        Object.Destroy();
    });
}
