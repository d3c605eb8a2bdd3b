namespace Vexo.UI;

/// <summary>The area in which the board is shown. It shrinks to make room for the side buttons.</summary>
public sealed class BoardRoom : Component
{
    const float Seconds = 0.3f;

    float _besideColumns;
    float _belowRow;
    Tween? _move;

    public void MakeWay(bool forColumns, bool forRow, bool atOnce)
    {
        var (from, to) = (-Rect.OffsetMax, new Vector2(forColumns ? _besideColumns : 0, forRow ? _belowRow : 0));
        _move?.Kill();
        if (atOnce || from == to)
            Inset(to);
        else
            _move = Tween.Value(0f, 1f, Seconds, share => Inset(Vector2.Lerp(from, to, share)), this).WithEase(Ease.InOutQuad);
    }

    void Inset(Vector2 margins) => (Rect.OffsetMin, Rect.OffsetMax) = (margins with { Y = 0 }, -margins);
}
