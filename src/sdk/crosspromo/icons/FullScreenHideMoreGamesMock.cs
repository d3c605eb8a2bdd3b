namespace Pelagon.CrossPromo.MockUI;

/// <summary>A stand-in for the button that closes the More Games page.</summary>
public sealed class FullScreenHideMoreGamesMock : Component
{
    public event Action? Clicked;

    protected override void OnCreated() => this.GetInChildren<UiButton>()?.Clicked.Add(() =>
    {
        Guarded.Each(Clicked);
        Object.Destroy();
    });
}
