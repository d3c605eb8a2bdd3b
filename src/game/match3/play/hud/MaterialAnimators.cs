/*
 * Lets animation clips drive shader properties of an image. A clip moves the public fields of a
 * sealed subclass, and each late update hands them to Feed, which writes them to the material copy
 * made in OnStart.
 */
namespace Vexo.Play;

/// <summary>Gives its image a material of its own and feeds it the fields that a clip moves.</summary>
public abstract class MaterialAnimator : Component
{
    protected const string STENCILID = "_Stencil";

    Material mat = Material.Default;

    protected override void OnStart()
    {
        // The copy keeps the animated values off other images that use the same material.
        if (this.Get<Image>() is { } image)
            image.Material = mat = image.Material.Copy();
    }

    protected void Feed(string property, float value)
    {
        // A property that the material lacks is skipped, so one component can serve materials that
        // have only some of its properties.
        if (mat.Has(property))
            mat.Set(property, value);
    }
}

public sealed class Button_Material_Anim : MaterialAnimator
{
    public float Press;
    public float TransformToAuto;
    public int LongPressToggle;
    public float Tint;

    protected override void OnLateUpdate()
    {
        Feed("_Press", Press);
        Feed("_TransformToAuto", TransformToAuto);
        Feed("_LongPressToggle", LongPressToggle);
        Feed("_Tint", Tint);
    }
}

public sealed class Symbol_Material_Anim : MaterialAnimator
{
    public float Glint;
    public float Glow;
    public int Stencil;

    protected override void OnLateUpdate()
    {
        Feed("_Glint", Glint);
        Feed("_Glow", Glow);
        Feed(STENCILID, Stencil);
    }
}

public sealed class Symbol_Material_Shockwave_Anim : MaterialAnimator
{
    public float Animation;
    public int Stencil;

    protected override void OnLateUpdate()
    {
        Feed("_Animation", Animation);
        Feed(STENCILID, Stencil);
    }
}
