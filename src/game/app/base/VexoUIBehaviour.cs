/*
 * Gives the components that derive from it shortcuts for zeroing their position.
 */
namespace VexoCore;

public abstract class VexoUIBehaviour : Component
{
    public void ResetLocalPosition() => Transform.LocalPosition = Vector3.Zero;

    public void ResetAnchoredPosition() => Rect.AnchoredPosition = Vector2.Zero;
}
