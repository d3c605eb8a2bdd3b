/*
 * Passes the values of plain public fields to shader properties once a frame. MaterialAnimator
 * swaps in the material copy at start, and each sealed subclass hands its fields to Feed in
 * OnLateUpdate. Feed writes to that copy, so a change stays on this one image.
 */
namespace Vexo.Play;

/// <summary>
/// Gives the image on this object its own copy of the material, so that an animation clip can change the values of that copy.
/// </summary>
public abstract class MaterialAnimator : Component
{
    protected const string STENCILID = "_Stencil";

    Material mat = Material.Default;

    protected override void OnStart()
    {
        // Images that share a material would otherwise change together.
        if (this.Get<Image>() is { } image)
            image.Material = mat = image.Material.Copy();
    }

    protected void Feed(string property, float value)
    {
        // A property that the shader lacks is skipped, so the same component can serve materials
        // that have only some of its properties.
        if (mat.Has(property))
            mat.Set(property, value);
    }
}

public sealed class Button_Material_Anim : MaterialAnimator
{
    const string PRESS = "_Press";
    const string TRANSFORMTOAUTO = "_TransformToAuto";
    const string LONGPRESSTOGGLE = "_LongPressToggle";
    const string TINT = "_Tint";

    public float Press;
    public float TransformToAuto;
    public int LongPressToggle;
    public float Tint;

    protected override void OnLateUpdate()
    {
        Feed(PRESS, Press);
        Feed(TRANSFORMTOAUTO, TransformToAuto);
        // The int widens to a float here, so 1 arrives as 1.0.
        Feed(LONGPRESSTOGGLE, LongPressToggle);
        Feed(TINT, Tint);
    }
}

public sealed class Symbol_Material_Anim : MaterialAnimator
{
    const string GLINT = "_Glint";
    const string GLOW = "_Glow";

    public float Glint;
    public float Glow;
    public int Stencil;

    protected override void OnLateUpdate()
    {
        Feed(GLINT, Glint);
        Feed(GLOW, Glow);
        Feed(STENCILID, Stencil);
    }
}

public sealed class Symbol_Material_Shockwave_Anim : MaterialAnimator
{
    const string ANIMATION = "_Animation";

    public float Animation;
    public int Stencil;

    protected override void OnLateUpdate()
    {
        Feed(ANIMATION, Animation);
        Feed(STENCILID, Stencil);
    }
}
