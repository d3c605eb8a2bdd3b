namespace Pelagon.CrossPromo.MockUI;

/// <summary>Stands for the control that closes the page of games: the first button below it reports, and takes the object away.</summary>
public sealed class FullScreenHideMoreGamesMock : Component
{
    public event Action? Clicked;

    protected override void OnCreated() => this.GetInChildren<UiButton>()?.Clicked.Add(() =>
    {
        Guarded.Each(Clicked);
        Object.Destroy();
    });
}
