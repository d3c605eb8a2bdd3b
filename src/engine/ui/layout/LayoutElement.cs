namespace Gemtide.Engine;

/// <summary>The sizes that an object requests from its layout group. -1 requests nothing.</summary>
public sealed class LayoutElement : LayoutComponent
{
    public float MinWidth { get; set => Set(ref field, value); } = -1;
    public float MinHeight { get; set => Set(ref field, value); } = -1;
    public float PreferredWidth { get; set => Set(ref field, value); } = -1;
    public float PreferredHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>The object's share of the width that a row has left over. A share of 2 gets twice as much as a share of 1.</summary>
    public float FlexibleWidth { get; set => Set(ref field, value); } = -1;

    public float FlexibleHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>If true, the layout group leaves this object where it is.</summary>
    public bool Ignored { get; set => Set(ref field, value); }

    internal float Min(int axis) => axis == 0 ? MinWidth : MinHeight;

    internal float Preferred(int axis) => axis == 0 ? PreferredWidth : PreferredHeight;

    internal float Flexible(int axis) => Math.Max(axis == 0 ? FlexibleWidth : FlexibleHeight, 0);
}

/// <summary>Makes its object as wide or as high as the object's content needs.</summary>
public sealed class SizeFitter : LayoutComponent
{
    public bool Width { get; set => Set(ref field, value); }
    public bool Height { get; set => Set(ref field, value); }

    internal bool Fits(int axis) => axis == 0 ? Width : Height;
}
