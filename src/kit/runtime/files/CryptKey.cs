using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Zentro;

public sealed record CryptKey(byte[] key, byte[] iv)
{
    // If one of these constants changed, the game could no longer read the players' files.
    const long Seed = 48271;
    const long Multiplier = 1664525;
    const long Divisor = 251;
    const long Modulus = 16777213;

    const int KeyBytes = 32;
    const int IvBytes = 16;

    static readonly ConcurrentDictionary<string, CryptKey> keys = new();

    public static CryptKey Get(string text) => keys.GetOrAdd(text, TextToKey);

    public static CryptKey TextToKey(string text)
    {
        var bytes = new byte[KeyBytes + IvBytes];
        var state = Seed;
        for (var i = 0; i < bytes.Length; i++)
        {
            state = (state * (i < text.Length ? text[i] : 1) * Multiplier / Divisor + Seed) % Modulus;
            bytes[i] = unchecked((byte)state);
        }
        return new(bytes[..KeyBytes], bytes[KeyBytes..]);
    }
}

/// <summary>Encrypts and decrypts text with AES-256 in CBC mode. The encrypted text is in Base64.</summary>
public static class CryptUtils
{
    // A file that is damaged in the middle can still be decrypted, but usually isn't valid UTF-8 any more. This encoding then throws an
    // exception.
    static readonly UTF8Encoding strictUtf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    public static string Encrypt(this string plainText, CryptKey cryptKey)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        using var aes = Aes.Create();
        aes.Key = cryptKey.key;
        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), cryptKey.iv));
    }

    /// <summary>Returns an empty string if the text is damaged or was encrypted with another key.</summary>
    public static string Decrypt(this string? encrypted, CryptKey cryptKey)
    {
        using var aes = Aes.Create();
        aes.Key = cryptKey.key;
        try
        {
            return strictUtf8.GetString(aes.DecryptCbc(Convert.FromBase64String(encrypted ?? ""), cryptKey.iv));
        }
        catch (Exception failure) when (failure is FormatException or CryptographicException or ArgumentException)
        {
            return "";
        }
    }
}
