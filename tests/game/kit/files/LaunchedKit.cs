using Zentro;

namespace Gemtide.Game.Tests.Kit;

/// <summary>The kit after its launch, on the shipped files and without the game's scene.</summary>
sealed class LaunchedKit : TestHost
{
    public LaunchedKit(string? home = null, ManualClock? clock = null, Action? before = null) : base(before, home, clock)
    {
        var launched = false;
        Zentro.App.onLaunch += () => launched = true;
        GameSettings.Load(KeyTexts.Settings).MoveNext();
        OnLaunchAttribute.Launch();
        Until(() => launched);
    }
}
