namespace Zentro.Shapes;

/// <summary>Lays copies of a graphic behind it, shifted to all sides.</summary>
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
            // The plain corners move on to the end, and those they leave behind become this side's copy.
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
