/*
 * Reads the platform number from a resource, caches it and translates such numbers into display
 * names.
 */
namespace Pelagon;

/// <summary>The platform that the app was built for.</summary>
public static class Platform
{
    public const string PlatformFileResourcePath = "Core/BuildDefines/platformInfo";
    public const int MissingPlatformFile = -2, Unknown = 0, iOS = 1, tvOS = 2, Android = 3, Amazon = 4, Windows = 5, WSAPlayer = 5;
    public const int macOS = 7, WindowsStandalone = 8, Linux = 9, WebGL = 10, SamsungTV = 11, Switch = 12, DedicatedServer = 13;

    /// <summary>
    /// Indexed by the constants above, so the order must match them. The second "Unknown" fills
    /// number 6, which has no constant.
    /// </summary>
    static readonly string[] Names =
    [
        "Unknown", "iOS", "tvOS", "Android", "Amazon", "WSAPlayer", "Unknown", "macOS", "WindowsStandalone", "Linux", "WebGL",
        "SamsungTV", "Nintendo Switch", "Dedicated Server",
    ];

    static int? _current;

    public static IReadOnlyList<int> AllPlatforms { get; } =
        [iOS, tvOS, Amazon, Android, Windows, macOS, WindowsStandalone, Linux, WebGL, SamsungTV, Switch, DedicatedServer];

    /// <summary>
    /// The result stays cached, even MissingPlatformFile for an absent resource, until
    /// ReloadCurrentPlatformFile clears it. Text that isn't a number gives Unknown.
    /// </summary>
    public static int Current => _current ??= Resources.Find<string>(PlatformFileResourcePath) is { } text
        ? int.TryParse(text, out var platform) ? platform : Unknown
        : MissingPlatformFile;

    public static string CurrentPlatformName => GetPlatformName(Current);

    /// <summary>
    /// A number outside the table, such as -2, gives "Unknown".
    /// </summary>
    public static string GetPlatformName(int platform) => Names.ElementAtOrDefault(platform) ?? Names[Unknown];

    public static void ReloadCurrentPlatformFile() => _current = null;
}
