using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Pelagon.StandIns;

namespace Pelagon.Tests;

/// <summary>The SDK with its shipped configuration on a bare scene. Its state is static: only for isolated tests.</summary>
sealed class SdkHost : TestHost
{
    /// <param name="consent">Null leaves the question open.</param>
    /// <param name="patch">Laid over the configuration for this run.</param>
    // The cache compares the clock with the times of its files, and those are real.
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

    /// <summary>The names of the events that a stand-in has heard.</summary>
    public string[] Events(string standIn) =>
        [.. Log.Where(line => line.StartsWith($"{standIn} stand-in: event ")).Select(line => line.Split("event ")[1].Split(' ')[0])];

    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "In the program, the game does this.")]
    internal static void RegisterTypes() => Types.Register(typeof(Core).Assembly);
}
