namespace Gemtide.Engine;

/// <summary>Random numbers for effects and animations, not for the game's rules. Use them on the main thread only.</summary>
public static class Chance
{
    internal static Random Source { get; set; } = Random.Shared;

    public static float Value => Source.NextSingle();

    public static int Below(int limit) => limit <= 0 ? 0 : Source.Next(limit);

    public static float Between(float min, float max) => float.Lerp(min, max, Value);
}
