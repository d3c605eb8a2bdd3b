/*
 * Decides whether a promoted game may be shown, by looking up its bundle id among the locally
 * installed apps.
 */
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

public readonly record struct AdFilterArgs(string? bundleId, string? numericId, string? advertisingIdentifier, string? idfv, string? name)
{
    /// <summary>
    /// The same id fills both bundleId and numericId, so a filter can read either one.
    /// </summary>
    public static AdFilterArgs Of(string? bundleId, string? name = null) => new(bundleId, bundleId, null, null, name);
}

/// <summary>Excludes adverts for games that the player has already installed.</summary>
public interface IAdFilter
{
    bool IsTargetAppNotInstalled(AdFilterArgs args);

    bool CanShowAd(AdFilterArgs args) => IsTargetAppNotInstalled(args);
}

public sealed class LocalAdFilter : IAdFilter
{
    public bool IsTargetAppNotInstalled(AdFilterArgs args) => !LocalApps.Installed.Contains(args.bundleId ?? "");
}
