namespace Zentro;

/// <summary>
/// Stores a <see cref="ModuleFile{B}"/> so that it survives crashes and damage. Each write keeps the previous file beside the new one, and
/// a file that can't be read is renamed, never overwritten.
/// </summary>
sealed class SaveFile(string fileName, CryptKey? key)
{
    public const string ModulesKey = "modules";

    readonly string path = Path.Combine(TextData.DataFolder, fileName);
    readonly List<string> _damaged = [];
    readonly Lock _writing = new();
    string? _lastRead;
    string? _partlyRead;
    int _lastPrepared;
    int _lastWritten;

    public string Name { get; } = fileName;

    string PreviousPath => path + ".previous";

    /// <summary>Reads the file or, if it is missing or damaged, the previous one. Returns null if neither can be read.</summary>
    public Reader? Read() => ReadWhole(path) ?? ReadWhole(PreviousPath);

    /// <summary>Makes the next write keep a copy of the file that was read last.</summary>
    public void KeepWhatWasRead() => _partlyRead = _lastRead;

    /// <summary>
    /// Converts the state to text at once, and returns an action that writes the text to the file. The action may run on any thread. It
    /// does nothing if a newer state has been written already.
    /// </summary>
    public Action PrepareWrite(ISerializable state)
    {
        var text = Serializator.ToTextData(state);
        var number = ++_lastPrepared;
        return () =>
        {
            lock (_writing)
            {
                if (number < _lastWritten)
                    return;
                PutDamagedAside();
                TextData.SaveText(path, key == null ? text : text.Encrypt(key), TextCatalog.Persistent, PreviousPath);
                _lastWritten = number;
            }
        };
    }

    Reader? ReadWhole(string file)
    {
        _lastRead = TextData.GetFullPath(file, TextCatalog.Persistent)!;
        try
        {
            if (TextData.LoadText(file, TextCatalog.Persistent) is not { } stored)
                return null;

            // The parser accepts any text. Without the check below, half a file would load as half of the player's data.
            var text = key == null ? stored : stored.Decrypt(key);
            var reader = new Reader(text);
            if (text.TrimEnd().EndsWith('}') && reader.FindEntry(ModulesKey) != null)
                return reader;
            Log.Error($"{file} is damaged. It is kept, and the state before it is used if there is one");
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, $"reading {file}");
        }
        lock (_writing)
            _damaged.Add(_lastRead);
        return null;
    }

    void PutDamagedAside()
    {
        foreach (var file in _damaged.Where(File.Exists))
            File.Move(file, AsideName(file));
        _damaged.Clear();
        if (_partlyRead != null && File.Exists(_partlyRead))
            File.Copy(_partlyRead, AsideName(_partlyRead));
        _partlyRead = null;
    }

    static string AsideName(string file) =>
        Enumerable.InfiniteSequence(1, 1).Select(n => $"{file}.damaged{n}").First(name => !File.Exists(name));
}
