namespace Gemtide.Engine;

/// <summary>A colour that changes over time. Colour and alpha have separate keys, which must be in order of time.</summary>
public sealed class Gradient
{
    public Gradient() { }

    public Gradient(params ColorKey[] keys)
    {
        ColorKeys = keys;
        AlphaKeys = Array.ConvertAll(keys, key => new AlphaKey(key.Time, key.Color.A));
    }

    public GradientMode Mode { get; set; }
    public ColorKey[] ColorKeys { get; set; } = [];
    public AlphaKey[] AlphaKeys { get; set; } = [];

    public Color Evaluate(float time) => ColorAt(time).WithAlpha(AlphaAt(time));

    Color ColorAt(float time)
    {
        var keys = ColorKeys;
        if (keys.Length == 0)
            return Color.White;
        if (time <= keys[0].Time)
            return keys[0].Color;
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return Color.Lerp(keys[i - 1].Color, keys[i].Color, Share(time, keys[i - 1].Time, keys[i].Time));
        return keys[^1].Color;
    }

    float AlphaAt(float time)
    {
        var keys = AlphaKeys;
        if (keys.Length == 0)
            return 1;
        if (time <= keys[0].Time)
            return keys[0].Alpha;
        for (var i = 1; i < keys.Length; i++)
            if (time < keys[i].Time)
                return float.Lerp(keys[i - 1].Alpha, keys[i].Alpha, Share(time, keys[i - 1].Time, keys[i].Time));
        return keys[^1].Alpha;
    }

    float Share(float time, float from, float to) => Mode == GradientMode.Fixed ? 1 : (time - from) / (to - from);
}

/// <summary>Between two keys, Blend mixes their values, and Fixed gives the value of the later key.</summary>
public enum GradientMode { Blend, Fixed }

public record struct ColorKey(float Time, Color Color);

public record struct AlphaKey(float Time, float Alpha);
