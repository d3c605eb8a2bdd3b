namespace Zentro;

/// <summary>Two values whose order doesn't matter: the pair of a and b equals the pair of b and a.</summary>
public sealed class Pair<T>(T a, T b) : IEquatable<Pair<T>>
{
    public T a = a;
    public T b = b;

    public static bool operator ==(Pair<T>? left, Pair<T>? right) => Equals(left, right);

    public static bool operator !=(Pair<T>? left, Pair<T>? right) => !Equals(left, right);

    public T GetAnother(T t) => Same(t, a) ? b : a;

    public bool Contains(T t) => Same(a, t) || Same(b, t);

    public bool Equals(Pair<T>? other) =>
        other is not null && (Same(a, other.a) && Same(b, other.b) || Same(a, other.b) && Same(b, other.a));

    public override bool Equals(object? other) => Equals(other as Pair<T>);

    public override int GetHashCode() => unchecked((a?.GetHashCode() ?? 0) + (b?.GetHashCode() ?? 0));

    static bool Same(T left, T right) => EqualityComparer<T>.Default.Equals(left, right);
}
