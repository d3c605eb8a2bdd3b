/*
 * Copies the visible sprites of a field into objects of their own, so that the picture no longer
 * depends on the field. Leave builds a fading group with a masked window inside it, and Copy fills
 * both with sprites.
 */
namespace ZMatchThree.Core;

/// <summary>
/// The picture of a field that has just ended. Its chips shrink away, and its cells stay until those of the next field cover them.
/// </summary>
static class FieldAfterimage
{
    public const float ChipSeconds = 0.15f;

    const float StaySeconds = 0.4f;
    const float FadeSeconds = 0.15f;

    public static void Leave(Transform fieldRoot, Transform chipWindow, Transform? parent)
    {
        // A field that is gone, hidden or scaled to zero has nothing to show, so it leaves no
        // picture.
        if (!fieldRoot || !fieldRoot.Object.ActiveInHierarchy || fieldRoot.LocalScale.X == 0)
            return;

        var image = new SceneObject("FieldAfterimage", parent).Add<CanvasGroup>();
        var window = new SceneObject("Chips", image.Transform).Add<RectMask>().Rect;
        window.SizeDelta = chipWindow.Object.Rect.WorldArea.Size;
        window.Position = chipWindow.Object.Rect.WorldArea.Center.XYZ;

        foreach (var sprite in fieldRoot.GetAllInChildren<SpriteRenderer>().Where(sprite => sprite.IsActiveAndEnabled && sprite.Alpha > 0))
        {
            var isBackground = sprite.GetInParent<SlotsBody>() is not null;
            // Sprites that were clipped by a mask go into the window, which clips them at the chip
            // area again. The rest would be cut off there.
            var copy = Copy(sprite, sprite.GetInParent<RectMask>() is null ? image.Transform : window);
            if (!isBackground)
                copy.TweenScale(0, ChipSeconds).WithEase(Ease.InQuad);
        }
        // The delay and the fade add up to 0.55 seconds, long after the chips have shrunk at 0.15.
        image.TweenAlpha(0, FadeSeconds).WithDelay(StaySeconds).OnEnd(image.Object.Destroy);
    }

    static Transform Copy(SpriteRenderer sprite, Transform parent)
    {
        var copy = new SceneObject("Afterimage", parent).Add<SpriteRenderer>();
        (copy.Sprite, copy.Size, copy.Color) = (sprite.Sprite, sprite.Size, sprite.Color);
        (copy.Additive, copy.Order) = (sprite.Additive, sprite.Order);
        copy.Transform.Position = sprite.Transform.Position;
        copy.Transform.Rotation = sprite.Transform.Rotation;
        // The copy lacks the parents of the sprite, so their scaling has to go into its own scale.
        copy.Transform.LocalScale = sprite.Transform.WorldScale;
        return copy.Transform;
    }
}
