using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Pelagon.StandIns;

namespace Pelagon.Tests;

/// <summary>
/// Starts the SDK with the game's own configuration in an empty scene. Only for tests inside Isolated.Run, because the SDK has static
/// state, which would leak into other tests.
/// </summary>
sealed class SdkHost : TestHost
{
    /// <param name="consent">The player's answer to the question about tracking. If it is null, the question stays open.</param>
    /// <param name="patch">Changes to the configuration, as JSON, for this run only.</param>
    // The clock starts at the real time, because the cache compares it with the times of its files.
    public SdkHost(bool? consent = true, string? patch = null, string? home = null, Action? before = null)
        : base(home: home, clock: new ManualClock(DateTime.UtcNow))
    {
        new SceneObject("camera").Add<Camera>();
        if (consent != null)
            LocalConsent.Answer = consent;
        if (patch != null)
            ConfigTools.ApplyPatch(patch, permanent: false);
        before?.Invoke();
        Start();
    }

    public void Start()
    {
        Core.Initialize();
        Until(() => !Core.IsInitializing);
        Step(5);
    }

    public void Restart()
    {
        Core.Deinitialize();
        Start();
    }

    /// <summary>The names of the events that a stand-in, such as "Analytics", has received.</summary>
    public string[] Events(string standIn) =>
        [.. Log.Where(line => line.StartsWith($"{standIn} stand-in: event ")).Select(line => line.Split("event ")[1].Split(' ')[0])];

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "In the program, the game does this.")]
    internal static void RegisterTypes() => Types.Register(typeof(Core).Assembly);
}
