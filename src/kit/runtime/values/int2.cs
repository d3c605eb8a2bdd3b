using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>
/// The coordinates of a cell in a grid, or <see cref="Null"/> for no cell. Reading the coordinates of <see cref="Null"/> throws an
/// exception.
/// </summary>
public partial struct int2(int x, int y, bool isNull = false) : IEquatable<int2>
{
    public enum DistanceType
    {
        Four,
        Eight,
    }

    public static readonly int2 zero = new(0, 0);
    public static readonly int2 right = new(1, 0);
    public static readonly int2 up = new(0, 1);
    public static readonly int2 left = new(-1, 0);
    public static readonly int2 down = new(0, -1);
    public static readonly int2 one = new(1, 1);
    public static readonly int2 Null = new(0, 0, isNull: true);

    int _x = x;
    int _y = y;
    public readonly bool isNull = isNull;

    public int X
    {
        readonly get => isNull ? ThrowNull() : _x;
        set => _x = isNull ? ThrowNull() : value;
    }

    public int Y
    {
        readonly get => isNull ? ThrowNull() : _y;
        set => _y = isNull ? ThrowNull() : value;
    }

    public static int2 operator +(int2 a, int2 b) => new(a.X + b.X, a.Y + b.Y);

    public static int2 operator -(int2 a, int2 b) => new(a.X - b.X, a.Y - b.Y);

    public static int2 operator *(int2 a, int k) => new(a.X * k, a.Y * k);

    public static int2 operator *(int k, int2 a) => a * k;

    public static int2 operator +(int2 a, Side side) => a + side.ToInt2();

    public static int2 operator -(int2 a, Side side) => a - side.ToInt2();

    public static bool operator ==(int2 a, int2 b) => a.Equals(b);

    public static bool operator !=(int2 a, int2 b) => !a.Equals(b);

    public static explicit operator Vector2(int2 coord) => coord.ToVector2();

    public static int2 Parse(string text)
    {
        if (text == "null")
            return Null;
        var found = Form().Match(text).Groups;
        return found[0].Success
            ? new(IntPacker.Parse(found["x"].ValueSpan), IntPacker.Parse(found["y"].ValueSpan))
            : throw new FormatException($"Can't to parse \"{text}\" to int2 format. It must have next format: (int,int)");
    }

    public readonly int FourSideDistanceTo(int2 d) => (X - d.X).Abs() + (Y - d.Y).Abs();

    public readonly int EightSideDistanceTo(int2 d) => Math.Max((X - d.X).Abs(), (Y - d.Y).Abs());

    public readonly int DistanceTo(int2 d, DistanceType type) => type switch
    {
        DistanceType.Four => FourSideDistanceTo(d),
        DistanceType.Eight => EightSideDistanceTo(d),
        _ => 0,
    };

    public readonly bool IsItHit(int minX, int minY, int maxX, int maxY) => X.InRange(minX, maxX) && Y.InRange(minY, maxY);

    public readonly int2 XtoY() => new(Y, X);

    public readonly Vector2 ToVector2() => new(X, Y);

    public readonly Vector3 ToVector3(Asix3D plane = Asix3D.XY, bool inverse = false) =>
        ToVector2().To3D(0, plane, plane == Asix3D.YZ ? !inverse : inverse);

    public readonly int2 Up(int s = 1) => isNull ? Null : new(_x, _y + s);

    public readonly int2 Down(int s = 1) => Up(-s);

    public readonly int2 Right(int s = 1) => isNull ? Null : new(_x + s, _y);

    public readonly int2 Left(int s = 1) => Right(-s);

    public readonly bool Equals(int2 other) => isNull || other.isNull ? isNull == other.isNull : _x == other._x && _y == other._y;

    public override readonly bool Equals(object? other) => other is int2 coord && Equals(coord);

    public override readonly int GetHashCode() => isNull ? 0 : unchecked(7 * _x + _y + 637);

    public override readonly string ToString() => isNull ? "null" : "({0}, {1})".FormatText(_x, _y);

    static int ThrowNull() => throw new NullReferenceException("The coordinate is null");

    [GeneratedRegex(@"\((?<x>-?\d+)\,\s*(?<y>-?\d+)\)")]
    private static partial Regex Form();
}

/// <summary>A plane in three-dimensional space.</summary>
public enum Asix3D
{
    XY,
    XZ,
    YZ,
}
