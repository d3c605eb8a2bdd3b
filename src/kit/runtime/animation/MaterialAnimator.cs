/*
 * Looks up the material again at each enabling, from the shape first and otherwise from the
 * renderer, and moves its offset every frame. Without a SpaceTime, it runs by unscaled time.
 */
using Zentro.Shapes;

namespace Zentro;

/// <summary>Scrolls the texture of its object's shape or mesh.</summary>
public sealed class MaterialAnimator : BaseBehaviour, SpaceTime.ISensitiveComponent
{
    public Vector2 offsetSpeed;

    Material? material;
    SpaceTime? spaceTime;

    public void OnChangeTime(SpaceTime? time) => spaceTime = time;

    protected override void OnEnabled() =>
        material = Object.Get<Shape2DBehaviour>()?.InstanceMaterial ?? Object.Get<Renderer>()?.OwnMaterial;

    protected override void OnUpdate() => material?.Offset += offsetSpeed * (spaceTime?.Delta ?? Time.UnscaledDelta);
}
