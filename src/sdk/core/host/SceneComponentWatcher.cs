namespace Pelagon.Engine;

public sealed class SceneComponentWatcher : Component
{
    public event Action? Destroyed;

    public new event Action? Enabled;

    public event Action? Disabled;

    protected override void OnDestroyed() => Destroyed?.Invoke();

    protected override void OnEnabled() => Enabled?.Invoke();

    protected override void OnDisabled() => Disabled?.Invoke();
}
