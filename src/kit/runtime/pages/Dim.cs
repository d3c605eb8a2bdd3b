namespace Zentro;

/// <summary>The darkness behind a page. Of several only the topmost is seen: together they would hide the game.</summary>
public sealed class Dim : BaseBehaviour
{
    static readonly List<Dim> all = [];

    Image image = null!;
    CanvasGroup group = null!;
    float _darkness;

    protected override void OnCreated() => _darkness = image.Alpha;

    protected override void OnEnabled() => all.Add(this);

    protected override void OnDisabled() => all.Remove(this);

    // It gives way as the next one fades in, so that the sum stays the same.
    protected override void OnLateUpdate()
    {
        var above = all.IndexOf(this) + 1;
        image.Alpha = above == all.Count ? _darkness : 1 - (1 - _darkness) / (1 - _darkness * all[above].group.Alpha);
    }
}
