namespace ZMatchThree.Core;

/// <summary>Tells a sprite's material a second texture and the size that the sprite is shown at.</summary>
public sealed class SpriteHelper : Component
{
    public SpriteRenderer? renderer;

    public void SetTexture(Texture? texture)
    {
        renderer ??= this.Get<SpriteRenderer>();
        if (renderer is null)
            return;

        // The material is shared with every other copy of the template.
        var material = renderer.Material = renderer.Material.Copy();
        material.Set("_Tex", texture);
        material.Set("_Size", new Vector4(renderer.Bounds.Size, 0, 0));
    }
}
