namespace Pelagon.Data.Config;

/// <summary>The hash of the configuration that the app was built with. The build stores it as a resource.</summary>
public static class ConfigHash
{
    public const string Resource = "Core/configHash";

    public static string HashValue => Resources.Find<string>(Resource) ?? "";
}
