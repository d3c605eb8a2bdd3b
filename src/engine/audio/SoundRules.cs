using System.IO.Enumeration;

namespace Gemtide.Engine;

/// <summary>What may sound together, from rules/sounds.json.</summary>
sealed class SoundRules
{
    static Lazy<SoundRules> _current = new(Read);

    public static SoundRules Current => _current.Value;

    public float Volume { get; init; } = 1;

    /// <summary>Of all effects together.</summary>
    public int AtOnce { get; init; } = 32;

    /// <summary>The music sinks under these, and they are the last to give way.</summary>
    public List<string> Loud { get; init; } = [];

    public Ducking MusicUnderLoud { get; init; } = new();
    public List<SoundRule> Groups { get; init; } = [];

    /// <summary>Holds for each clip by itself that is in no group.</summary>
    public SoundRule Others { get; init; } = new();

    public static void Forget() => _current = new Lazy<SoundRules>(Read);

    public SoundRule For(string clipName) => Groups.Find(group => Names(group.Clips, clipName)) ?? Others with { };

    public bool IsLoud(string clipName) => Names(Loud, clipName);

    static bool Names(List<string> patterns, string clipName) =>
        patterns.Exists(pattern => FileSystemName.MatchesSimpleExpression(pattern, clipName));

    static SoundRules Read()
    {
        var path = Path.Combine(Folders.Shipped, "rules", "sounds.json");
        return File.Exists(path) ? Json.Read<SoundRules>(File.ReadAllText(path)) : new SoundRules();
    }

    public sealed record Ducking(float Decibels = 0, float SinkSeconds = 0.1f, float ReturnSeconds = 0.8f);
}

/// <summary>Clips that share a limit. When it is reached, the newest takes the place of the oldest.</summary>
sealed record SoundRule
{
    double _lastStart = double.NegativeInfinity;
    int _rung;

    public List<string> Clips { get; init; } = [];
    public int AtOnce { get; init; } = int.MaxValue;

    /// <summary>One that comes sooner after the last is not played.</summary>
    public float SecondsApart { get; init; }

    public float Volume { get; init; } = 1;

    /// <summary>The pitch of one after another, in half steps; the last stays until there is a rest.</summary>
    public List<float> Ladder { get; init; } = [];

    public float RestSeconds { get; init; }

    public bool Music { get; init; }

    /// <summary>Not heard where an effect with a lower number begins in the same frame: an action's own sound replaces the click.</summary>
    public int Yields { get; init; }

    public bool TryStart(out float halfStepsUp)
    {
        halfStepsUp = 0;
        if (!Time.HasReached(_lastStart + SecondsApart))
            return false;

        _rung = Time.HasReached(_lastStart + RestSeconds) ? 0 : _rung + 1;
        _lastStart = Time.Exact;
        if (Ladder.Count > 0)
            halfStepsUp = Ladder[Math.Min(_rung, Ladder.Count - 1)];
        return true;
    }
}
