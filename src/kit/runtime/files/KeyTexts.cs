namespace Zentro;

/// <summary>
/// The texts from which the encryption keys of the game's files are made. Environment variables can replace them. The encryption only
/// prevents casual editing. If a text is changed, files that were written with the old one can't be read any more.
/// </summary>
public static class KeyTexts
{
    public static string Player => Setting("GEMTIDE_PLAYER_KEY", "Qp7LrWv3XcE9hTz");
    public static string Settings => Setting("GEMTIDE_SETTINGS_KEY", "Qw7rTk2Lp9Xs4Vb8Nm3Z");
    public static string Catalogues => Setting("GEMTIDE_CATALOGUE_KEY", "Hn5vRt8KdP2mWq6YsJ4c");
    public static string Properties => Setting("GEMTIDE_PROPERTY_KEY", "Lm4cTq7Wn2Rb9Xp5Vk8D");

    static string Setting(string name, string standard) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } text ? text : standard;
}
