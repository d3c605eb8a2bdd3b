/*
 * Shows a randomly drawn sprite when the component is enabled, or none if the list is empty.
 */
namespace ZMatchThree.Core;

public sealed class SetRandomSprite : Component
{
    public SpriteRenderer? renderer;
    public Sprite[] sprites = [];

    protected override void OnEnabled()
    {
        renderer ??= this.Get<SpriteRenderer>();
        renderer?.Sprite = sprites.Length > 0 ? sprites[Chance.Below(sprites.Length)] : null;
    }
}
