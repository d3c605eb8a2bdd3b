using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Zentro;

/// <summary>One area of a <see cref="ModuleFile{B}"/>. After a change it calls <see cref="SetDirty"/>.</summary>
public abstract class StoredModule : ISerializable
{
    internal Action? setDirty;

    /// <summary>Runs when the module has been read or newly made.</summary>
    public virtual void Initialize()
    {
    }

    public void SetDirty() => setDirty?.Invoke();

    public abstract void Serialize(Writer writer);

    public abstract void Deserialize(Reader reader);
}

/// <summary>Modules, one of each kind, that are written together soon after any has changed, and when the app ends or pauses.</summary>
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

    /// <summary>Made with its defaults on the first request, which by itself causes no write.</summary>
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

    /// <summary>Null when there is such a module already.</summary>
    public M? CreateModule<M>() where M : B, new() => modules.OfType<M>().Any() ? null : GetModule<M>();

    public bool CreateModule<M>([NotNullWhen(true)] out M? module) where M : B, new() => (module = CreateModule<M>()) is not null;

    public void SetDirty() => isDirty = true;

    public virtual void Clear()
    {
        modules.Clear();
        SetDirty();
    }

    /// <summary>Writes now. Before the file has been read it does nothing: that would store an empty player.</summary>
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
        // A module that can't be read, perhaps one of a newer version, is missing from the next write.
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

    // Waiting for the disk can take several frames.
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
