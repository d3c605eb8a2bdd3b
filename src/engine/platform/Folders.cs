namespace Gemtide.Engine;

/// <summary>Where files live. Readable from any thread.</summary>
public static class Folders
{
    /// <summary>What came with the program; read only.</summary>
    public static string Shipped { get; set; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Everything that is kept for this player: the folders below, the settings, the device key.</summary>
    public static string Home { get; set; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Gemtide");

    /// <summary>The game's own files. The tester's tools empty it, so nothing else lives there.</summary>
    public static string Data => Path.Combine(Home, "data");

    public static string Cache => Path.Combine(Home, "cache");

    /// <summary>The players that the local server keeps.</summary>
    public static string Server => Path.Combine(Home, "server");
}
