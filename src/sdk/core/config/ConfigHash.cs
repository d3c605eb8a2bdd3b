namespace Pelagon.Data.Config;

/// <summary>The digest of the configuration that the app was built with. The packer writes it.</summary>
public static class ConfigHash
{
    public const string Resource = "Core/configHash";

    public static string HashValue => Resources.Find<string>(Resource) ?? "";
}
