namespace Pelagon.StandIns;

/// <summary>
/// A stand-in for a phone's list of apps. The promoted games are invented and can't be installed, so the list is empty except in tests.
/// </summary>
public static class LocalApps
{
    public static HashSet<string> Installed { get; } = [];

    internal static void OpenAppDirectly(string? bundleId) => EngineLog.Info($"A phone would start {bundleId} now.");
}
