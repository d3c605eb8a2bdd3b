namespace Zentro;

#pragma warning disable CS8981 // The name is in small letters, like that of int2.

/// <summary>A rectangle of cells, or no cells (<see cref="Null"/>). The bounds left, right, down and up are inclusive.</summary>
public struct area : IEquatable<area>
{
    public static readonly area Null = new(int2.Null, int2.Null);

    public readonly bool isNull;
    public int2 position;
    public int2 size;

    public area(int2 position, int2 size, bool isNull = false)
    {
        this.position = isNull ? int2.Null : position;
        this.size = isNull ? int2.Null : size;
        this.isNull = this.position.isNull || this.size.isNull;
    }

    public area(int2 position) : this(position, int2.one)
    {
    }

    /// <summary>The smallest area that contains all points.</summary>
    public area(IEnumerable<int2> points)
    {
        isNull = true;
        var min = new int2(int.MaxValue, int.MaxValue);
        var max = new int2(int.MinValue, int.MinValue);
        foreach (var point in points)
        {
            isNull = false;
            min = new(Math.Min(min.X, point.X), Math.Min(min.Y, point.Y));
            max = new(Math.Max(max.X, point.X), Math.Max(max.Y, point.Y));
        }
        if (!isNull)
            (position, size) = (min, max - min + int2.one);
    }

    public readonly int left => position.X;
    public readonly int down => position.Y;
    public readonly int right => position.X + size.X - 1;
    public readonly int up => position.Y + size.Y - 1;
    public readonly int width => size.X;
    public readonly int height => size.Y;

    public static bool operator ==(area a, area b) => a.Equals(b);

    public static bool operator !=(area a, area b) => !a.Equals(b);

    public readonly bool Contains(int2 point) => Contains(point.X, point.Y);

    public readonly bool Contains(int x, int y) => x.InRange(left, right) && y.InRange(down, up);

    public readonly bool Contains(area subarea) =>
        left <= subarea.left && subarea.right <= right && down <= subarea.down && subarea.up <= up;

    public readonly bool IsItIntersect(area subarea) =>
        Math.Max(left, subarea.left) <= Math.Min(right, subarea.right) && Math.Max(down, subarea.down) <= Math.Min(up, subarea.up);

    public readonly area GetClone() => this;

    /// <summary>Returns all cells, column by column, each column from the bottom up.</summary>
    public readonly IEnumerable<int2> GetPoints()
    {
        for (var x = left; x <= right; x++)
        {
            for (var y = down; y <= up; y++)
                yield return new(x, y);
        }
    }

    public readonly bool Equals(area other) =>
        isNull || other.isNull ? isNull == other.isNull : position == other.position && size == other.size;

    public override readonly bool Equals(object? other) => other is area cells && Equals(cells);

    public override readonly int GetHashCode() => isNull ? 0 : unchecked(7 * position.GetHashCode() + size.GetHashCode() + 637);

    public override readonly string ToString() => isNull ? "null" : $"position:{position} size:{size}";
}
