namespace Pelagon.Utility;

public static class FontUtility
{
    public static FontFace DefaultFont { get; set; } = FontFace.Text;

    public static bool FontHasCharacter(FontFace font, char c) => Label.HasSign(font, c);

    /// <summary>Returns sourceFont if it has all characters of the text, or else DefaultFont.</summary>
    public static FontFace ValidateText(FontFace sourceFont, string text)
    {
        foreach (var sign in text)
        {
            if (char.IsSurrogate(sign) || FontHasCharacter(sourceFont, sign))
                continue;
            Log.Warning($"Unsupported character {sign} ({(int)sign}) in text \"{text}\"");
            return DefaultFont;
        }
        return sourceFont;
    }
}
