using System.Globalization;
using Pelagon.Diagnostics;

namespace Pelagon.Utility;

public enum TextCaseFormat { Raw, UpperCase, LowerCase, SentenceCase, TitleCase }

public static class TextUtility
{
    public static string ToCase(this string item, TextCaseFormat format, CultureInfo? culture = null) => format switch
    {
        TextCaseFormat.Raw => item,
        TextCaseFormat.UpperCase => item.ToUpper(culture),
        TextCaseFormat.LowerCase => item.ToLower(culture),
        TextCaseFormat.SentenceCase => item.ToSentenceCase(culture: culture),
        TextCaseFormat.TitleCase => item.ToTitleCase(culture),
        _ => throw new ArgumentOutOfRangeException(nameof(format), "Unsupported TextCaseFormat"),
    };

    public static string ToTitleCase(this string item, CultureInfo? culture = null) =>
        (culture ?? CultureInfo.CurrentCulture).TextInfo.ToTitleCase(item.ToLower(culture));

    public static string ToSentenceCase(this string item, string delimiter = ".", CultureInfo? culture = null) =>
        string.Join(delimiter, item.Trim().Split(delimiter).Select(sentence =>
        {
            var rest = Math.Min(sentence.Length - sentence.TrimStart().Length + 1, sentence.Length);
            return sentence[..rest].ToUpper(culture) + sentence[rest..].ToLower(culture);
        }));

    public static string GetNonWrappedVisualStringFromBdiString(
        string text, bool rightToLeft, TextCaseFormat caseFormat, CultureInfo? culture = null) => text.ToCase(caseFormat, culture);

    public static bool IsAnyCharacterRightToLeft(string? text)
    {
        try
        {
            for (var i = 0; i < text?.Length; i += char.IsSurrogatePair(text, i) ? 2 : 1)
            {
                if (IsCharacterRAndAlCat(text, i))
                    return true;
            }
        }
        catch (ArgumentException failure)
        {
            var dump = string.Join(' ', text!.Select(sign => $"{(int)sign:X}"));
            Exceptions.Throw(new ArgumentException("Exception in Right-To-Left text validation.\n"
                + $"Original string:\n{text}\nHex string dump:\n{dump}\nInner exception:\n{failure}"));
        }
        return false;
    }

    // Whether the character belongs to a right-to-left script. The Arabic digits and the combining marks of these scripts are excluded,
    // because they have no direction of their own.
    public static bool IsCharacterRAndAlCat(string? text, int positionInText) => !string.IsNullOrEmpty(text)
        && char.ConvertToUtf32(text, positionInText) is var code and (0x200F or (>= 0x590 and <= 0x8FF) or (>= 0xFB1D and <= 0xFDFF)
            or (>= 0xFE70 and <= 0xFEFC) or (>= 0x10800 and <= 0x10FFF) or (>= 0x1E800 and <= 0x1EFFF))
        && code is not ((>= 0x660 and <= 0x66C) or (>= 0x6F0 and <= 0x6F9))
        && CharUnicodeInfo.GetUnicodeCategory(code) != UnicodeCategory.NonSpacingMark;

    public static string RemoveWhitespaces(this string input) => string.Concat(input.Where(sign => !char.IsWhiteSpace(sign)));

    public static string Truncate(this string input, int maxChars) => input.Length > maxChars ? input[..maxChars] : input;
}
