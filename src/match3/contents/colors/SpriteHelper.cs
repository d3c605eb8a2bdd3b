namespace ZMatchThree.Core;

/// <summary>Gives the material of a sprite a second texture, and the size at which the sprite is shown.</summary>
public sealed class SpriteHelper : Component
{
    public SpriteRenderer? renderer;

    public void SetTexture(Texture? texture)
    {
        renderer ??= this.Get<SpriteRenderer>();
        if (renderer is null)
            return;

        // Other objects may use the same material, so this object gets a copy of its own.
        var material = renderer.Material = renderer.Material.Copy();
        material.Set("_Tex", texture);
        material.Set("_Size", new Vector4(renderer.Bounds.Size, 0, 0));
    }
}
