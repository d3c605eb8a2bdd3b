/*
 * Turns numbers, versions, addresses, colours and player names into the form the game shows or
 * compares. The number methods all end in FormatNumberToString, which picks a unit from
 * Magnitudes, divides, rounds and adds the letter. Player names lose their angle brackets and, in
 * development mode only, can gain debug details.
 */
using Vexo.App;

namespace Vexo;

public enum RoundingType { Floor, Closest, Ceil }

public static partial class Utils
{
    /// <summary>
    /// Must stay sorted from large to small, since the first threshold not above the number is
    /// taken. The entry for 0 catches numbers below 1000.
    /// </summary>
    static readonly (long Threshold, string Letter)[] Magnitudes =
    [
        (1_000_000_000_000_000_000, "E"),
        (1_000_000_000_000_000, "Q"),
        (1_000_000_000_000, "T"),
        (1_000_000_000, "B"),
        (1_000_000, "M"),
        (1_000, "K"),
        (0, ""),
    ];

    public static int CountDigit(long num) => num.ToString().TrimStart('-').Length;

    /// <summary>
    /// Gives "007" for 7 with 3 digits. A number that is already longer stays whole, because the
    /// count of zeros can't go below 0.
    /// </summary>
    public static string FillWithZeros(int num, int maxDigits) => new string('0', Math.Max(0, maxDigits - CountDigit(num))) + num;

    public static (long Threshold, string? Letter) GetOrderOfMagnitudeForNumber(long num) =>
        Array.Find(Magnitudes, magnitude => magnitude.Threshold <= num);

    public static string ToNumberFormatted(
        this long num, int digits = 2, int percentageFontSize = 100, RoundingType rounding = RoundingType.Floor) =>
        FormatNumberToString(num, digits, percentageFontSize, rounding, skipLetter: false);

    /// <summary>Formats an amount for prizes and prices, such as "1.25M". The letter is shown at 80% of the font size.</summary>
    public static string ToShortAmount(this long amount) => amount.ToNumberFormatted(percentageFontSize: 80);

    public static string ToNumberFormattedLetterLess(this long num, int digits, RoundingType rounding) =>
        FormatNumberToString(num, digits, 0, rounding, skipLetter: true);

    /// <summary>
    /// <paramref name="digits"/> is the largest number of digits after the point: with 1, 1200 becomes "1.2K". If <paramref name="digits"/>
    /// is negative, <paramref name="num"/> isn't shortened.
    /// </summary>
    public static string FormatNumberToString(long num, int digits, int percentageFontSize, RoundingType rounding, bool skipLetter)
    {
        if (digits < 0)
            return num.ToString();

        // Math.Abs throws for the smallest long, which has no positive counterpart. Raising it by
        // one first avoids that and doesn't change the unit.
        var (threshold, letter) = GetOrderOfMagnitudeForNumber(Math.Abs(Math.Max(num, -long.MaxValue)));
        if (threshold == 0)
            return num.ToString("N0");

        // Decimal holds every long exactly, so no digits are lost before rounding.
        var value = Math.Abs((decimal)num) / threshold;
        if (digits > 0)
        {
            // For 1259000 with two digits the value is 1.259: Floor gives 1.25, Ceil and Closest
            // give 1.26. The sign is added back later, so Floor moves negative amounts towards
            // zero and -1999 with one digit becomes "-1.9K".
            value = Math.Round(value, digits, rounding switch
            {
                RoundingType.Floor => MidpointRounding.ToNegativeInfinity,
                RoundingType.Ceil => MidpointRounding.ToPositiveInfinity,
                _ => MidpointRounding.ToEven,
            });
        }

        var text = (num < 0 ? -value : value).ToString("N" + digits);
        // Shortens "2.50" to "2.5" and "2.00" to "2". The test for a point protects whole numbers,
        // as "100" would otherwise become "1".
        if (text.Contains('.'))
            text = text.TrimEnd('0').TrimEnd('.');
        return skipLetter ? text : text + (percentageFontSize == 100 ? letter : letter.Size(percentageFontSize));
    }

    /// <summary>Whether the first version is lower than the second.</summary>
    public static bool VersionCompare(string? first, string? second)
    {
        if (string.IsNullOrEmpty(first) && string.IsNullOrEmpty(second))
            VexoLog.LogError("Utils: Must provide versions to compare!");
        if (string.IsNullOrEmpty(first) || string.IsNullOrEmpty(second))
            return false;

        // Parts are compared as numbers, so "1.9" is lower than "1.10", unlike in a text
        // comparison. A part that isn't a number makes int.Parse throw.
        var a = Array.ConvertAll(first.Split('.'), int.Parse);
        var b = Array.ConvertAll(second.Split('.'), int.Parse);
        var length = Math.Max(a.Length, b.Length);
        // Resizing fills the shorter version with zeros, so "1.2" and "1.2.0" are equal and the
        // result is false.
        Array.Resize(ref a, length);
        Array.Resize(ref b, length);
        return a.SequenceCompareTo(b) < 0;
    }

    public static string EnsureSingleSeparator(string first, string second) => $"{first.TrimEnd('/')}/{second.TrimStart('/')}";

    /// <summary>
    /// Joins the parts from left to right with exactly one slash at each joint. Without parts the
    /// base address comes back unchanged.
    /// </summary>
    public static string CombineUrl(string baseUrl, params string[] parts) => parts.Aggregate(baseUrl, EnsureSingleSeparator);

    public static string[] SplitString(string text, string separator) => text.Split(separator);

    public static Color GetColorByHex(string hex)
    {
        var text = hex.StartsWith('#') ? hex : "#" + hex;
        if (Color.TryParse(text, out var color))
            return color;

        VexoLog.LogError($"Utils: Couldn't parse hexCode of -> {text} to Color!");
        return Color.White;
    }

    /// <summary>
    /// Names match in any case, and other text is read as a hex code, with or without "#". Text
    /// that is neither ends up white, with an error in the log.
    /// </summary>
    public static Color ToColor(string text) => text.ToLowerInvariant() switch
    {
        "red" => new Color(1, 0, 0),
        "green" => new Color(0, 1, 0),
        "blue" => new Color(0, 0, 1),
        "white" => Color.White,
        "black" => Color.Black,
        "yellow" => new Color(1, 0.921568632f, 0.015686275f),
        "cyan" => new Color(0, 1, 1),
        "magenta" => new Color(1, 0, 1),
        "gray" or "grey" => new Color(0.5f, 0.5f, 0.5f),
        "clear" => Color.Clear,
        _ => GetColorByHex(text),
    };

    public static string? GetPlayerName(Feature.Location.PlayerData playerData)
    {
        // The fname is used only if there is no name.
        if (string.IsNullOrEmpty(playerData.name) && !string.IsNullOrEmpty(playerData.fname))
            playerData.name = playerData.fname;
        return GetPlayerName(playerData.name, playerData.guid, playerData.isBot);
    }

    public static string? GetPlayerName(string? name, long guid, bool isBot)
    {
        // Players choose their own names. Without this a name could hold tags that change how the text looks.
        name = name?.Replace('<', '(').Replace('>', ')');
        if (!GameManager.IsDev())
            return name;

        var shown = isBot && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_BOTS_PREF) ? "Bot" : name;
        // The guid is added only to a name that doesn't contain it yet. With both debug settings
        // on, a bot named "Fox" with guid 77 is shown as "Bot_[77]".
        var lacksGuid = !string.IsNullOrEmpty(name) && !name.Contains(guid.ToString());
        return lacksGuid && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_GUID_PREF) ? $"{shown}_[{guid}]" : shown;
    }
}
