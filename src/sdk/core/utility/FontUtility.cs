namespace Pelagon.Utility;

public static class FontUtility
{
    public static FontFace DefaultFont { get; set; } = FontFace.Text;

    public static bool FontHasCharacter(FontFace font, char c) => Label.HasSign(font, c);

    /// <summary>The font itself if it can show the whole text, else the default one.</summary>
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
