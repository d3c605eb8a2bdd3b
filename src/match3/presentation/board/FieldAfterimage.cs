/*
 * Replaces a vanishing field by a picture of it that needs nothing from the field afterwards.
 * Leave gathers the visible sprites and labels, has Copy rebuild each one at the same place in the
 * world, and sorts the copies under one group. That group fades as a whole and then destroys
 * itself, which removes the copies with it.
 */
namespace ZMatchThree.Core;

/// <summary>
/// Lets a field disappear softly when it is removed. Copies of its chips shrink. Copies of its cells fade out, after a pause if a new field
/// is about to cover them.
/// </summary>
static class FieldAfterimage
{
    public const float ChipSeconds = 0.15f;

    const float StaySeconds = 0.4f;
    const float FadeSeconds = 0.15f;

    public static void Leave(Transform fieldRoot, Transform chipWindow, Transform? parent, bool awaitsNext)
    {
        if (!fieldRoot || !fieldRoot.Object.ActiveInHierarchy || fieldRoot.LocalScale.X == 0)
            return;

        var image = new SceneObject("FieldAfterimage", parent).Add<CanvasGroup>();
        var window = new SceneObject("Chips", image.Transform).Add<RectMask>().Rect;
        // The mask takes over the window's place and size in the world, so chips that were cut off
        // at its edge stay cut off.
        window.SizeDelta = chipWindow.Object.Rect.WorldArea.Size;
        window.Position = chipWindow.Object.Rect.WorldArea.Center.XYZ;

        foreach (var picture in fieldRoot.GetAllInChildren<Renderer>().Where(Shows))
        {
            // A picture below a SlotsBody belongs to the board, so it only fades with the group
            // and doesn't shrink.
            var isBackground = picture.GetInParent<SlotsBody>() is not null;
            var copy = Copy(picture, picture.GetInParent<RectMask>() is null ? image.Transform : window);
            if (!isBackground)
                copy.TweenScale(0, ChipSeconds).WithEase(Ease.InQuad);
        }
        // With a next field, the fade runs from 0.4 to 0.55 seconds, long after the chips have
        // shrunk at 0.15. Without one, fade and shrinking end together.
        image.TweenAlpha(0, FadeSeconds).WithDelay(awaitsNext ? StaySeconds : 0).OnEnd(image.Object.Destroy);
    }

    static bool Shows(Renderer picture) =>
        picture is (SpriteRenderer or Label) and { IsActiveAndEnabled: true, Alpha: > 0 }
        && picture.GetInParent<CanvasGroup>() is not { Alpha: 0 };

    static Transform Copy(Renderer picture, Transform parent)
    {
        var copy = picture is Label label ? CopyLabel(label, parent) : CopySprite((SpriteRenderer)picture, parent);
        (copy.Color, copy.Additive, copy.Order) = (picture.Color, picture.Additive, picture.Order);
        copy.Transform.Position = picture.Transform.Position;
        copy.Transform.Rotation = picture.Transform.Rotation;
        // The world scale becomes a local one, which keeps the size only if the new parents are
        // unscaled.
        copy.Transform.LocalScale = picture.Transform.WorldScale;
        return copy.Transform;
    }

    static Renderer CopySprite(SpriteRenderer sprite, Transform parent)
    {
        var copy = new SceneObject("Afterimage", parent).Add<SpriteRenderer>();
        (copy.Sprite, copy.Size) = (sprite.Sprite, sprite.Size);
        return copy;
    }

    static Renderer CopyLabel(Label label, Transform parent)
    {
        var copy = label.Instantiate(parent);
        copy.Text = label.Text;
        return copy;
    }
}
