using System.Collections.Concurrent;

namespace Gemtide.Pack;

/// <summary>
/// A folder that files are written to. <see cref="RemoveTheRest"/> deletes the files that this run has neither written nor read. Files that
/// haven't changed keep their dates, so the build doesn't copy them again.
/// </summary>
sealed class Output(string folder)
{
    readonly ConcurrentDictionary<string, bool> _kept = new();

    public void Put(string name, byte[] bytes)
    {
        var path = Keep(name);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var partial = $"{path}.{Guid.NewGuid():N}";
        File.WriteAllBytes(partial, bytes);
        File.Move(partial, path, overwrite: true);
    }

    public byte[]? Get(string name) => Keep(name) is var path && File.Exists(path) ? File.ReadAllBytes(path) : null;

    public void RemoveTheRest()
    {
        foreach (var path in Packer.FilesIn(folder).Where(path => !_kept.ContainsKey(path)))
            File.Delete(path);
        if (!Directory.Exists(folder))
            return;
        foreach (var inner in Directory.GetDirectories(folder, "*", SearchOption.AllDirectories).OrderByDescending(path => path.Length))
            if (!Directory.EnumerateFileSystemEntries(inner).Any())
                Directory.Delete(inner);
    }

    string Keep(string name)
    {
        var path = Path.GetFullPath(name, Path.GetFullPath(folder));
        _kept[path] = true;
        return path;
    }
}
