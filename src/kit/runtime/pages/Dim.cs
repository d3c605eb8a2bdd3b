namespace Zentro;

/// <summary>
/// Darkens what is behind a page. If several dims are active, only the topmost one is visible, because together they would hide the game.
/// </summary>
public sealed class Dim : BaseBehaviour
{
    static readonly List<Dim> all = [];

    Image image = null!;
    CanvasGroup group = null!;
    float _darkness;

    protected override void OnCreated() => _darkness = image.Alpha;

    protected override void OnEnabled() => all.Add(this);

    protected override void OnDisabled() => all.Remove(this);

    // Fades out while the dim above it fades in, so that the screen stays equally dark.
    protected override void OnLateUpdate()
    {
        var above = all.IndexOf(this) + 1;
        image.Alpha = above == all.Count ? _darkness : 1 - (1 - _darkness) / (1 - _darkness * all[above].group.Alpha);
    }
}
