using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

/// <summary>
/// One part of a <see cref="ModuleFile{B}"/>. Call <see cref="SetDirty"/> after each change, so that the file is written.
/// </summary>
public abstract class StoredModule : ISerializable
{
    internal Action? setDirty;

    /// <summary>Is called after the module has been read or created.</summary>
    public virtual void Initialize()
    {
    }

    public void SetDirty() => setDirty?.Invoke();

    public abstract void Serialize(Writer writer);

    public abstract void Deserialize(Reader reader);
}

/// <summary>A file of modules, one of each kind. Changes are written soon, and at the latest when the app ends or pauses.</summary>
public abstract class ModuleFile<B> : ISerializable where B : StoredModule
{
    const float RetrySeconds = 5;

    readonly List<B> modules = [];
    readonly CryptKey? key;
    readonly SaveFile file;
    readonly float _secondsBetweenWrites;
    bool isLoaded;
    bool isDirty;
    Operation<bool>? _writing;

    protected ModuleFile(string fileName, string? cryptKey, float secondsBetweenWrites)
    {
        key = cryptKey.IsNullOrEmpty() ? null : CryptKey.Get(cryptKey);
        file = new SaveFile(fileName, key);
        _secondsBetweenWrites = secondsBetweenWrites;
    }

    protected string FileName => file.Name;

    /// <summary>Returns the module of this kind, and creates it if there is none.</summary>
    public M GetModule<M>() where M : B, new()
    {
        foreach (var module in modules)
        {
            if (module is M found)
                return found;
        }
        var made = new M { setDirty = SetDirty };
        modules.Add(made);
        made.Initialize();
        return made;
    }

    /// <summary>Returns null if the file already has a module of this kind.</summary>
    public M? CreateModule<M>() where M : B, new() => modules.OfType<M>().Any() ? null : GetModule<M>();

    public bool CreateModule<M>([NotNullWhen(true)] out M? module) where M : B, new() => (module = CreateModule<M>()) is not null;

    public void SetDirty() => isDirty = true;

    public virtual void Clear()
    {
        modules.Clear();
        SetDirty();
    }

    /// <summary>
    /// Writes the file at once. Does nothing until the file has been read, because an earlier write would replace the player's data with
    /// empty data.
    /// </summary>
    public void Save()
    {
        if (!isLoaded)
            return;
        file.PrepareWrite(this)();
        isDirty = false;
    }

    public void Save(string fileName)
    {
        if (fileName == file.Name)
            Save();
        else
            new SaveFile(fileName, key).PrepareWrite(this)();
    }

    public virtual void Serialize(Writer writer) => writer.Write(SaveFile.ModulesKey, modules);

    public virtual void Deserialize(Reader reader)
    {
        modules.Reuse(reader.ReadCollection<B>(SaveFile.ModulesKey).NotNull());
        foreach (var module in modules)
            module.setDirty = SetDirty;
    }

    protected void ReadAndWatch(string reportName)
    {
        var state = file.Read();
        if (state != null)
            Deserialize(state);
        // A module that couldn't be read, perhaps because a newer version wrote it, will be missing from the next write. So the old file is
        // kept.
        if (modules.Count < state?.FindEntry(SaveFile.ModulesKey)?.childs.Count)
            file.KeepWhatWasRead();
        InitializeModules();
        if (isLoaded)
            return;
        isLoaded = true;
        SerializableReport.Add(reportName, this);
        App.onQuit += SaveChanges;
        App.onPause += SaveChanges;
        DirtyCheck().Run();
    }

    protected void ReadFromFile(string fileName)
    {
        if (new SaveFile(fileName, key).Read() is not { } state)
            return;
        Deserialize(state);
        InitializeModules();
        SetDirty();
    }

    void InitializeModules()
    {
        foreach (var module in modules.ToArray())
            module.Initialize();
    }

    void SaveChanges()
    {
        if (!isDirty && _writing == null)
            return;
        try
        {
            Save();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Exception(failure, "saving");
        }
    }

    IEnumerator DirtyCheck()
    {
        while (true)
        {
            if (isDirty)
                yield return WriteInBackground();
            yield return null;
        }
    }

    // Writes on another thread, because a write can take longer than a frame.
    IEnumerator WriteInBackground()
    {
        isDirty = false;
        var pause = new Wait(_secondsBetweenWrites);
        var write = file.PrepareWrite(this);
        yield return _writing = Background.Run(() =>
        {
            write();
            return true;
        });
        if (_writing.Failure is { } failure)
        {
            Log.Exception(failure, "saving; it will be tried again");
            isDirty = true;
            pause = new Wait(RetrySeconds);
        }
        _writing = null;
        yield return pause;
    }
}
