namespace Zentro;

/// <summary>Scatters points at random. Each new point is placed near an earlier one, its parent.</summary>
public static class PointSpaceGenerator
{
    sealed class Point(Vector2 position)
    {
        public readonly Vector2 position = position;
        public int childs;
    }

    /// <summary>After this many tries, a new point is placed even if it is too close to others.</summary>
    const int MostTries = 200;

    /// <param name="relax">How many times the numbers of children are reset, so that all points can get new children again.</param>
    /// <param name="inheriting">
    /// A point can only get another child if it has at most this many children more than the point with the fewest.
    /// </param>
    public static IEnumerable<Vector2> GeneratePoints(
        IEnumerable<Vector2>? existed, int count, int relax, int inheriting, FloatRange distanceRange,
        ZRandom? random = null, string? key = null)
    {
        random = (random ?? ZRandom.main).NewRandom(key);
        var points = (existed ?? []).DefaultIfEmpty(Vector2.Zero).Take(count).Select(position => new Point(position)).ToList();
        var period = relax > 0 ? Math.Max(count / (relax + 1), 1) : int.MaxValue;
        for (var grown = 1; points.Count < count; grown++)
        {
            var most = points.Min(point => point.childs) + Math.Max(inheriting, 0);
            Grow(points, points.FindAll(point => point.childs <= most), distanceRange, random);
            if (grown % period == 0)
                points.ForEach(point => point.childs = 1);
        }

        return points.Select(point => point.position);
    }

    /// <summary>
    /// Moves the points as a group to the centre of the rectangle. A group that is too wide or too high is compressed in that direction.
    /// </summary>
    public static IEnumerable<Vector2> PutIntoRect(IEnumerable<Vector2> points, Rect rect)
    {
        if (points.ToArray() is not [_, ..] all)
            return [];

        var extent = Rect.Between(all.Aggregate(Vector2.Min), all.Aggregate(Vector2.Max));
        var shrink = Vector2.Min(extent.Size, rect.Size) / Vector2.Max(extent.Size, new Vector2(float.Epsilon));
        return all.Select(point => rect.Center + (point - extent.Center) * shrink);
    }

    /// <summary>
    /// Rotates the points around their mean, so that the farthest point lies in the direction of <paramref name="vector"/>.
    /// </summary>
    public static IEnumerable<Vector2> AlignToVector(IEnumerable<Vector2> points, Vector2 vector)
    {
        var all = points.ToArray();
        if (vector == Vector2.Zero || all.Length == 0)
            return all;

        var mean = all.Aggregate(Vector2.Add) / all.Length;
        var turn = vector.Direction - (all.MaxBy(point => Vector2.DistanceSquared(point, mean)) - mean).Direction;
        return all.Select(point => mean + (point - mean).Rotate(turn));
    }

    static void Grow(List<Point> points, List<Point> candidates, FloatRange distanceRange, ZRandom random)
    {
        for (var tries = 1; ; tries++)
        {
            // Each try chooses the parent anew, because there may be no room left around the previous one.
            var parent = candidates.GetRandom(random)!;
            var place = parent.position + Vector2.FromDirection(random.Range(0f, 360f)) * random.Range(distanceRange);
            if (tries < MostTries && points.Exists(other => other != parent && Vector2.Distance(other.position, place) < distanceRange.Min))
                continue;

            parent.childs++;
            points.Add(new Point(place));
            return;
        }
    }
}
