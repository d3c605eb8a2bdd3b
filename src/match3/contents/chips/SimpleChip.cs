/*
 * Adds to a white chip a body that the level can choose and an overlay picture drawn over its
 * icon.
 */
namespace ZMatchThree.Core;

[SerializeShort]
public class SimpleChip : WhiteChip, IColored, IDefaultSlotContent, IContentWithOverlay
{
    public override SpaceObject? EmitBody()
    {
        if (context.GetArgument<LevelScriptBase>()?.chipBody is { Length: > 0 } chipBody)
            bodyName = chipBody;
        return base.EmitBody();
    }

    public void SetOverlay(Sprite? sprite)
    {
        if (!body)
            return;

        // The overlay object is made on first use and found again later, so repeated calls change
        // its sprite and don't stack objects.
        if (body.GetInChildren<ContentOverlay>() is not { } overlay)
        {
            var child = new SceneObject("Overlay", icon ?? body.Transform);
            var picture = child.Add<SpriteRenderer>();
            picture.Order = (icon.Get<SpriteRenderer>()?.Order ?? 0) + 1;
            overlay = child.Add<ContentOverlay>();
        }

        overlay.SetOverlay(sprite);
    }
}
