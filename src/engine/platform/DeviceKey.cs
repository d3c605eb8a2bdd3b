using System.Security.Cryptography;

namespace Gemtide.Engine;

/// <summary>
/// The random key by which a server recognises the player. Without it, all progress is lost. So there are two copies with a checksum, and a
/// good copy replaces a damaged one. Both are in the player's folder, so a player can copy that folder to another machine and play on.
/// </summary>
static class DeviceKey
{
    const string FileName = "device.key";
    const int KeySize = 32;

    /// <param name="known">The key that the game is already using, if any. It is written again if both copies are gone or damaged.</param>
    public static byte[] Load(byte[]? known = null)
    {
        // If both copies are undamaged but differ, the server's folder was copied from another machine. Only the key in that folder fits
        // the players saved there, so it comes first.
        string[] paths = [Path.Combine(Folders.Server, FileName), Path.Combine(Folders.Home, FileName)];
        var copies = Array.ConvertAll(paths, Read);
        var file = Array.Find(copies, IsSound) ?? (known is null ? null : WithChecksum(known));
        if (file is null && paths.Any(File.Exists))
            Log.Error($"Both copies of {FileName} are damaged: the game starts with a new player.");

        file ??= WithChecksum(RandomNumberGenerator.GetBytes(KeySize));
        foreach (var (path, copy) in paths.Zip(copies))
            if (!copy.SequenceEqual(file))
                Replace(path, file);
        return file[..KeySize];
    }

    static byte[] WithChecksum(byte[] key) => [.. key, .. SHA256.HashData(key)];

    static bool IsSound(byte[] file) => file.Length > KeySize && file.SequenceEqual(WithChecksum(file[..KeySize]));

    static byte[] Read(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllBytes(path) : [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} could not be read: {failure.Message}");
            return [];
        }
    }

    // Renames the old file instead of overwriting it, because it may hold the only key of another player.
    static void Replace(string path, byte[] file)
    {
        try
        {
            if (File.Exists(path))
            {
                var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.old{number}").First(name => !File.Exists(name));
                File.Move(path, aside);
                Log.Warning($"{path} did not hold the player's key and is written anew. The old file is kept as {aside}.");
            }
            PrivateFile.Write(path, file);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} could not be written: {failure.Message}");
        }
    }
}
