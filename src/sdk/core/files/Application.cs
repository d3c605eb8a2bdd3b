namespace Pelagon.Engine;

/// <summary>The app's folders, under the names that the SDK uses.</summary>
public static class Application
{
    public const bool ApplicationIsPlaying = true;
    public const bool IsDevelopmentBuild = false;

    public static string DataPath => Folders.Shipped;
    public static string StreamingAssetsPath => Folders.Shipped;
    public static string PersistentDataPath => Folders.Data;
    public static string TemporaryCachePath => Folders.Cache;
}
