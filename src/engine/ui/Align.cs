namespace Gemtide.Engine;

public enum Align { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

static class Alignment
{
    /// <summary>How much of the free space lies left of the content (x) and above it (y), from 0 to 1.</summary>
    public static Vector2 Share(this Align align) => new Vector2((int)align % 3, (int)align / 3) / 2;
}
