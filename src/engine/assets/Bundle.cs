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

    /// <summary>Null, with a line in the log, if the file is missing, damaged or open already.</summary>
    public static Bundle? Open(string path) => Adopt(path, Read(path));

    /// <summary>Reads and checks the file beside the frame.</summary>
    public static Operation<Bundle> OpenAsync(string path)
    {
        var opening = new Operation<Bundle>();
        var reading = Background.Run(() => Read(path));
        reading.OnDone(() => opening.Complete(Adopt(path, reading.Result)));
        return opening;
    }

    /// <summary>Whether a file is a bundle with all its bytes right. Safe on any thread.</summary>
    public static bool IsWhole(string path) => Read(path) != null;

    /// <summary>By its path in the bundle or by its bare name, in any case.</summary>
    public T? Load<T>(string name) where T : class => _library?.LoadOwn<T>(name)
        ?? Load<T>(path => path.EndsWith("/" + name, StringComparison.OrdinalIgnoreCase)).FirstOrDefault();

    /// <summary>Ends in a later frame.</summary>
    public Operation<T> LoadAsync<T>(string name) where T : class => Resources.Later(() => Load<T>(name));

    public List<T> LoadAll<T>() where T : class => [.. Load<T>(_ => true)];

    /// <param name="destroyAssets">Copies that still show them go on without a picture.</param>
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
