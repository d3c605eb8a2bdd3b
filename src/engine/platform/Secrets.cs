using System.Security.Cryptography;
using System.Text;

namespace Gemtide.Engine;

/// <summary>Makes secret ids and encrypts texts. The ids and the encryption key are derived from the <see cref="DeviceKey"/>.</summary>
static class Secrets
{
    const int NonceSize = 12;
    const int TagSize = 16;

    static readonly Lock Gate = new();
    static (string Home, byte[] Bytes)? _seed;

    public static string DeviceId => Convert.ToHexStringLower(Derive("device"u8), 0, 16);

    public static string For(string purpose) => Convert.ToHexStringLower(Derive(Encoding.UTF8.GetBytes("for/" + purpose)));

    public static string Encrypt(string text)
    {
        var plain = Encoding.UTF8.GetBytes(text);
        var all = new byte[NonceSize + TagSize + plain.Length].AsSpan();
        RandomNumberGenerator.Fill(all[..NonceSize]);
        using var aes = new AesGcm(Derive("settings"u8), TagSize);
        aes.Encrypt(all[..NonceSize], plain, all[(NonceSize + TagSize)..], all.Slice(NonceSize, TagSize));
        return Convert.ToBase64String(all);
    }

    /// <summary>Returns null if the text is damaged or was encrypted with another key.</summary>
    public static string? Decrypt(string text)
    {
        var all = new byte[text.Length].AsSpan();
        if (!Convert.TryFromBase64String(text, all, out var length) || length < NonceSize + TagSize)
            return null;

        var plain = new byte[length - NonceSize - TagSize];
        using var aes = new AesGcm(Derive("settings"u8), TagSize);
        try
        {
            aes.Decrypt(all[..NonceSize], all[(NonceSize + TagSize)..length], all.Slice(NonceSize, TagSize), plain);
            return Encoding.UTF8.GetString(plain);
        }
        catch (AuthenticationTagMismatchException)
        {
            return null;
        }
    }

    /// <summary>
    /// Writes the device key again if it has been deleted since it was read. Without the key, players can't get back to their saved games.
    /// </summary>
    public static void Save()
    {
        lock (Gate)
        {
            if (_seed is var (home, key) && home == Folders.Home)
                DeviceKey.Load(key);
        }
    }

    static byte[] Derive(ReadOnlySpan<byte> purpose)
    {
        lock (Gate)
        {
            if (_seed?.Home != Folders.Home)
                _seed = (Folders.Home, DeviceKey.Load());
            return HMACSHA256.HashData(_seed.Value.Bytes, purpose);
        }
    }
}
