/*
 * Holds the keys of one channel of one object and computes the value between them. Follow finds
 * the object by a path from the root each time a value is read or written, so the same track works
 * for any root with matching children. If the path leads nowhere, Write does nothing and Read
 * returns null.
 */
namespace Gemtide.Engine;

/// <summary>A value of any type that a track can hold. Using one type for all of them avoids boxing.</summary>
readonly record struct TrackValue(Vector4 Numbers, Sprite? Sprite = null)
{
    public float X => Numbers.X;

    public static implicit operator TrackValue(float value) => new(new Vector4(value));
    public static implicit operator TrackValue(bool value) => value ? 1 : 0;
    public static implicit operator TrackValue(Vector2 value) => new(value.AsVector4());
    public static implicit operator TrackValue(Vector3 value) => new(value.AsVector4());
    public static implicit operator TrackValue(Color value) => new(new Vector4(value.R, value.G, value.B, value.A));

    public Color ToColor() => new(Numbers.X, Numbers.Y, Numbers.Z, Numbers.W);
}

sealed class Track(string[] path, Channel channel, Track.Key[] keys)
{
    public readonly record struct Key(float Time, TrackValue Value, Ease Ease);

    /// <summary>
    /// Needs at least one key, and the keys in order of time, as ValueAt does.
    /// </summary>
    public float Length => keys[^1].Time;

    /// <summary>
    /// An empty path gives the root itself, and ".." can lead above it.
    /// </summary>
    public static SceneObject? Follow(SceneObject root, string[] path)
    {
        var at = root.Transform;
        foreach (var step in path)
        {
            if ((step == ".." ? at.Parent : ChildNamed(at, step)) is not { } next)
                return null;
            at = next;
        }
        return at.Object;
    }

    /// <summary>
    /// Before the first key and after the last, the value stays that of the nearest key. With the
    /// value 10 at 1 s and 20 at 3 s, the time 1.5 gives a share of 0.25, which is 12.5 if the ease
    /// leaves the share as it is.
    /// </summary>
    public TrackValue ValueAt(float time)
    {
        if (time < keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            if (time >= keys[i].Time)
                continue;
            var (from, to) = (keys[i - 1], keys[i]);
            // The earlier key is not later than time and the next one is, so the divisor is above
            // 0 even if other keys share a time.
            var share = to.Ease.Apply((time - from.Time) / (to.Time - from.Time));
            // Only the numbers are blended; the sprite remains that of the earlier key.
            return from.Value with { Numbers = from.Value.Numbers + (to.Value.Numbers - from.Value.Numbers) * share };
        }
        return keys[^1].Value;
    }

    public TrackValue? Read(SceneObject root) => Follow(root, path) is { } target ? channel.Read(target) : null;

    public void Write(SceneObject root, TrackValue value)
    {
        if (Follow(root, path) is { } target)
            channel.Write(target, value);
    }

    static Transform? ChildNamed(Transform parent, string name)
    {
        foreach (var child in parent.ChildList)
            if (child.Name == name)
                return child;
        return null;
    }
}
