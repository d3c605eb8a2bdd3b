namespace Gemtide.Engine;

/// <summary>The paths of the game's folders. They can be read on any thread.</summary>
public static class Folders
{
    /// <summary>The files that came with the program. They are never changed.</summary>
    public static string Shipped { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Everything that is kept for this player: the folders below, the settings and the device key.</summary>
    public static string Home { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Gemtide");

    /// <summary>
    /// Files that the game writes, such as downloads. The testers' tools can delete them, so the settings and the device key are kept
    /// elsewhere.
    /// </summary>
    public static string Data => Path.Combine(Home, "data");

    public static string Cache => Path.Combine(Home, "cache");

    /// <summary>The players that the built-in server saves.</summary>
    public static string Server => Path.Combine(Home, "server");
}
