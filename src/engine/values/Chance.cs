namespace Gemtide.Engine;

/// <summary>Random numbers without a seed, for looks; nothing that must repeat draws from here.</summary>
public static class Chance
{
    public static float Value => Random.Shared.NextSingle();

    public static int Below(int limit) => limit <= 0 ? 0 : Random.Shared.Next(limit);

    public static float Between(float min, float max) => float.Lerp(min, max, Value);
}
