namespace ZMatchThree.Core;

public sealed class ScoreBar : Behaviour
{
    public UiRect fillRect = null!;

    /// <summary>The width of the fill at the smallest score above none.</summary>
    public float widthMin;

    /// <param name="value">The score as a share of the third star's.</param>
    public void SetFillValue(float value)
    {
        fillRect.Object.SetActive(value > 0);
        if (!(value > 0))
            return;

        var range = fillRect.Parent!.Object.Rect.Size.X - MathF.Max(widthMin, 0);
        fillRect.FillParent();
        fillRect.OffsetMax = new Vector2(-range * (1 - MathF.Min(value, 1)), 0);
    }
}
