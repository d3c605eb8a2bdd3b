using System.Security.Cryptography;

namespace Gemtide.Engine;

/// <summary>
/// The random bytes by which a server knows the player. Without them all progress is out of reach, so they are kept twice, with a
/// checksum, and each copy mends the other. They lie in the player's folder, so that one copied to another machine finds its player.
/// </summary>
static class DeviceKey
{
    const string FileName = "device.key";
    const int KeySize = 32;

    /// <param name="known">What the game plays with already. If both files were deleted meanwhile, they are written again.</param>
    public static byte[] Load(byte[]? known = null)
    {
        // Where two sound copies differ, the saved players were brought from elsewhere, and only the key that came with them fits.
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

    // What stood there may be the only way to some player, so it is never written over.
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
