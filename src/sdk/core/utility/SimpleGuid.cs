namespace Pelagon.Utility;

/// <summary>Creates short identifiers from digits and letters, either at random or one after another. Not suitable for secrets.</summary>
public static class SimpleGuid
{
    const string Alphabet = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    public static string NewGuid(int length) => Random.Shared.GetString(Alphabet, length);

    public static string FirstGuid(int length) => new(Alphabet[0], length);

    /// <param name="maxLength">The maximum length; -1 means no limit.</param>
    public static string NextGuid(string? previousGuid, int maxLength = -1)
    {
        if (string.IsNullOrEmpty(previousGuid))
            return FirstGuid(1);
        if (previousGuid.TrimEnd(Alphabet[^1]) is [.. var kept, var raised])
            return $"{kept}{Alphabet[Alphabet.IndexOf(raised) + 1]}".PadRight(previousGuid.Length, Alphabet[0]);
        return maxLength < 0 || previousGuid.Length < maxLength
            ? FirstGuid(previousGuid.Length + 1)
            : throw new InvalidOperationException("Unable to create next guid within provided length.");
    }

    public static string NextGuidOfLength(string? previousGuid, int length) =>
        (previousGuid?.Length ?? 0) < length ? FirstGuid(length) : NextGuid(previousGuid, length);
}
