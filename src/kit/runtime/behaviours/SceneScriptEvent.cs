/*
 * Passes life cycle calls on to delegates. A call that comes before its delegate is set is not
 * repeated later, so onAwake must be set before OnCreated runs. DestroyOnLoad destroys its whole
 * object as soon as it is created.
 */
namespace Zentro;

/// <summary>Reports its object's life cycle to code that isn't a component.</summary>
public sealed class SceneScriptEvent : BaseBehaviour
{
    public Action? onAwake;
    public Action? onEnable;
    public Action? onDisable;
    public Action? onApplicationQuit;

    public void Rollout() => onAwake = onEnable = onDisable = onApplicationQuit = null;

    protected override void OnCreated() => onAwake?.Invoke();

    protected override void OnEnabled() => onEnable?.Invoke();

    protected override void OnDisabled() => onDisable?.Invoke();

    protected override void OnAppQuit() => onApplicationQuit?.Invoke();
}

public sealed class DestroyOnLoad : Component
{
    protected override void OnCreated() => Object.Destroy();
}
