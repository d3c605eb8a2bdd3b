namespace Zentro.Shapes;

/// <summary>Gives a graphic an outline: copies of it that lie behind it, each shifted in another direction.</summary>
public sealed class UIOutline2 : MeshModifier
{
    public Color effectColor = new(0, 0, 0, 0.5f);
    public Vector2 effectDistance = new(1, -1);
    public bool useGraphicAlpha = true;
    public float outlineSize = 0.1f;
    public int sides = 9;

    public override void Modify(List<UiVertex> corners)
    {
        var count = corners.Count;
        for (var side = 0; side < sides; side++)
        {
            // Corners that come later in the list are drawn on top. So each round moves the original corners to the end of the list, and
            // leaves a shifted copy in their old place.
            var shift = effectDistance + Vector2.FromDirection(360f * side / sides) * outlineSize;
            for (var i = side * count; i < (side + 1) * count; i++)
            {
                var corner = corners[i];
                var color = effectColor.WithAlpha(effectColor.A * (useGraphicAlpha ? corner.Color.A : 1));
                corners.Add(corner);
                corners[i] = corner with { Position = corner.Position + shift, Color = color };
            }
        }
    }
}
