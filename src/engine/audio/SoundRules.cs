using System.IO.Enumeration;

namespace Gemtide.Engine;

/// <summary>The rules for how loud sounds are and how many may play together, from rules/sounds.json.</summary>
sealed class SoundRules
{
    static Lazy<SoundRules> _current = new(Read);

    public static SoundRules Current => _current.Value;

    public float Volume { get; init; } = 1;

    /// <summary>How many effects may play at the same time. Loops and music don't count.</summary>
    public int AtOnce { get; init; } = 32;

    /// <summary>Names of effects that turn the music down and are the last to be ended when too many play. Wildcards are allowed.</summary>
    public List<string> Loud { get; init; } = [];

    public Ducking MusicUnderLoud { get; init; } = new();
    public List<SoundRule> Groups { get; init; } = [];

    /// <summary>The rule for clips that are in no group. It limits each of these clips separately.</summary>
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

/// <summary>
/// The rule for a group of clips. At most <see cref="AtOnce"/> of their sounds play at the same time: a new one ends the oldest. Loops
/// don't count.
/// </summary>
sealed record SoundRule
{
    double _lastStart = double.NegativeInfinity;
    int _rung;

    public List<string> Clips { get; init; } = [];
    public int AtOnce { get; init; } = int.MaxValue;

    /// <summary>The shortest time between the starts of two sounds. A sound that comes sooner isn't played, unless it is a loop.</summary>
    public float SecondsApart { get; init; }

    public float Volume { get; init; } = 1;

    /// <summary>Pitches in half steps for sounds that follow each other quickly. A pause of RestSeconds begins the list again.</summary>
    public List<float> Ladder { get; init; } = [];

    public float RestSeconds { get; init; }

    public bool Music { get; init; }

    /// <summary>The sound isn't played if an effect with a lower value of Yields begins in the same frame.</summary>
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
