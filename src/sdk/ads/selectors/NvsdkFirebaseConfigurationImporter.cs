/*
 * Overwrites the fields of an existing selector configuration with remote values, in place, so a
 * selector that holds the same object sees them the next time it reads a field. A value that is
 * missing remotely leaves the local one as it is.
 */
using System.Globalization;
using Pelagon.Firebase;

namespace Pelagon.Advertisements.Selectors;

/// <summary>
/// Takes the selector's settings for one kind of advert from the remote configuration. Numbers that can't be parsed are ignored.
/// </summary>
public static class NvsdkFirebaseConfigurationImporter<T>
{
    public static void ImportConfig(NvsdkSelectorConfigNode configNode)
    {
        if (configNode.Of<T>() is { } adUnitConfig)
            Core.GetService<IFirebaseRemoteConfigService>()?.FetchRemoteConfig(remote => GetConfiguration(remote, adUnitConfig));
    }

    static void GetConfiguration(IReadOnlyDictionary<string, string> remote, NvsdkSelectorAdUnitConfig config)
    {
        var kind = AdUnitNameAttribute.Of(typeof(T));
        if (typeof(T) != typeof(IBannerAdResult) && remote.TryGetValue($"Cp{kind}PossibleFirst", out var possibleFirst))
            config.crossPromoPossibleFirst = "true".Equals(possibleFirst, StringComparison.OrdinalIgnoreCase);
        config.crossPromoMaxNumber = Whole("MaxNumber") ?? config.crossPromoMaxNumber;
        config.crossPromoAdInterval = Whole("Interval") ?? config.crossPromoAdInterval;
        var threshold = remote.GetValueOrDefault($"Mediation{kind}RevenueThreshold");
        // The invariant culture makes "0.5" mean one half on every device, whatever its language.
        if (double.TryParse(threshold, NumberStyles.Float, CultureInfo.InvariantCulture, out var dollars))
            config.revenueThreshold = dollars;

        int? Whole(string name)
        {
            // The second key is used only if the first is absent. If the first is present but
            // isn't a number, the result is null and the local value stays.
            var text = remote.GetValueOrDefault($"CP{kind}{name}") ?? remote.GetValueOrDefault($"Xpig{kind}{name}");
            return int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
        }
    }
}
