namespace ZMatchThree.Core;

public sealed class ScoreBar : Behaviour
{
    public UiRect fillRect = null!;

    /// <summary>The width of the fill for the smallest score above 0.</summary>
    public float widthMin;

    /// <param name="value">The score, divided by the score that earns the third star.</param>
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
