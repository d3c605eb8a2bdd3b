namespace Gemtide.Engine;

/// <summary>A downloaded package: data and media, never code.</summary>
public sealed class Bundle
{
    public const string Extension = Package.Extension;

    static readonly HashSet<string> OpenFiles = [];

    readonly string _path;
    Library? _library;

    Bundle(string path, Package package) => (_path, Name, _library) = (path, package.Name, new Library(package, Resources.Library));

    public string Name { get; }
    public bool IsOpen => _library != null;

    public List<string> AssetPaths => [.. _library?.Names(typeof(object)) ?? []];

    /// <summary>Returns null and logs a warning if the file is missing, damaged or already open.</summary>
    public static Bundle? Open(string path) => Adopt(path, Read(path));

    /// <summary>Like Open, but reads and checks the file on another thread.</summary>
    public static Operation<Bundle> OpenAsync(string path)
    {
        var opening = new Operation<Bundle>();
        var reading = Background.Run(() => Read(path));
        reading.OnDone(() => opening.Complete(Adopt(path, reading.Result)));
        return opening;
    }

    /// <summary>Whether the file is a complete and undamaged bundle. Thread-safe.</summary>
    public static bool IsWhole(string path) => Read(path) != null;

    /// <summary>Finds an asset by its path in the bundle or by its file name, regardless of upper and lower case.</summary>
    public T? Load<T>(string name) where T : class => _library?.LoadOwn<T>(name)
        ?? Load<T>(path => path.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase)).FirstOrDefault();

    /// <summary>The operation completes in a later frame.</summary>
    public Operation<T> LoadAsync<T>(string name) where T : class => Resources.Later(() => Load<T>(name));

    public List<T> LoadAll<T>() where T : class => [.. Load<T>(_ => true)];

    /// <param name="destroyAssets">Also destroys the bundle's assets. Objects that still show its sprites then draw nothing.</param>
    public void Close(bool destroyAssets = true)
    {
        if (_library is null)
            return;
        if (destroyAssets)
            _library.DestroyAssets();
        _library = null;
        OpenFiles.Remove(_path);
    }

    IEnumerable<T> Load<T>(Func<string, bool> wanted) where T : class =>
        _library?.Names(typeof(T)).Where(wanted).Select(_library.LoadOwn<T>).OfType<T>() ?? [];

    static Package? Read(string path)
    {
        try
        {
            return Package.OpenChecked(File.ReadAllBytes(path));
        }
        catch (Exception failure) when (failure is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Log.Warning($"The bundle {path} can't be opened: {failure.Message}");
            return null;
        }
    }

    static Bundle? Adopt(string path, Package? package)
    {
        if (package is null)
            return null;
        path = Path.GetFullPath(path);
        if (OpenFiles.Add(path))
            return new Bundle(path, package);
        Log.Warning($"The bundle {path} is open already.");
        return null;
    }
}
