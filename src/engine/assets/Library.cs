/*
 * Finds a package's assets by name and type, creates them on demand and keeps them for later
 * calls. Load asks the package's own entries first and then the built-in library, while LoadOwn
 * leaves out the second step. LoadOwn skips entries of the wrong kind, returns plain bytes or text
 * directly, and gets everything else from Asset, which returns the kept object, makes a sprite or
 * builds the object from its element. Mistakes found while building go through Try to Report, so
 * the rest of the content can still be used.
 */
using System.Text;
using Entry = Gemtide.Engine.Package.Entry;

namespace Gemtide.Engine;

/// <summary>The assets of one package. Each is created when it is first needed. For the main thread only.</summary>
sealed class Library
{
    readonly Package _package;
    readonly Library? _builtIn;
    /// <summary>
    /// Several entries can have the same name if their kinds differ, such as the full and the half
    /// size of a page, hence a list for each name.
    /// </summary>
    readonly Dictionary<string, List<Entry>> _entries = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// The key is the entry's offset in the package. Bytes entries are not kept here, but read
    /// again for each call.
    /// </summary>
    readonly Dictionary<int, EngineObject> _loaded = [];
    readonly Dictionary<int, Texture> _pages = [];

    /// <param name="builtIn">A second library, which is searched for assets that the package doesn't contain.</param>
    public Library(Package package, Library? builtIn = null)
    {
        (_package, _builtIn) = (package, builtIn);
        foreach (var entry in package.Entries)
        {
            if (!_entries.TryGetValue(entry.Name, out var named))
                _entries[entry.Name] = named = [];
            named.Add(entry);
        }
    }

    public Action<Place, string> Report { get; init; } = (place, message) => Log.Error($"{place}: {message}");
    public ITemplateWatcher? Watcher { get; init; }

    /// <summary>
    /// Called for every list that is read from a content file. The arguments are the type of its items and the element that contains them.
    /// </summary>
    public Action<Type, Element>? ListRead { get; init; }
    public string SoundFolder { get; init; } = Path.Combine(Folders.Shipped, AudioClip.Folder);

    /// <summary>Whether atlas pages are decoded on another thread before they are drawn.</summary>
    public bool Preloads { get; init; } = true;

    public static bool IsPartOfTemplate(Type type) => type.IsInterface || typeof(IInScene).IsAssignableFrom(type);

    /// <summary>
    /// The order of the tests matters for general types: for object, the result is the scene object
    /// itself and not one of its components.
    /// </summary>
    public static object? PartOf(SceneObject owner, Type type) =>
        type.IsAssignableFrom(typeof(SceneObject)) ? owner : type.IsAssignableFrom(typeof(UiRect)) ? owner.Rect : owner.Get(type);

    public T? Load<T>(string name) where T : class => (T?)Load(name, typeof(T));

    public T? LoadOwn<T>(string name) where T : class => (T?)LoadOwn(name, typeof(T));

    /// <summary>
    /// For assets that must exist: the exception lists the names that would have been possible,
    /// from both libraries.
    /// </summary>
    public object Need(string name, Type type) => Load(name, type) ?? throw ContentException.Unknown(type.Name, name, AllNames(type));

    public AudioClip NeedSound(string name)
    {
        if (File.Exists(Path.Combine(SoundFolder, name + ".ogg")))
            return AudioClip.At(name + ".ogg");
        var known = Directory.Exists(SoundFolder) ? Directory.GetFiles(SoundFolder) : [];
        throw ContentException.Unknown("sound", name, known.Select(file => Path.GetFileNameWithoutExtension(file)));
    }

    /// <summary>The names of the package's own assets of this type, always in the same order.</summary>
    public IEnumerable<string> Names(Type type) => _package.Entries.Where(entry => Holds(entry.Kind, type)).Select(entry => entry.Name);

    public IEnumerable<string> AllNames(Type type) => Names(type).Concat(_builtIn?.Names(type) ?? []);

    /// <summary>Returns a new element each time, because building a template changes its element.</summary>
    public Element TemplateSource(string name)
    {
        // The package's own template hides a built-in one of the same name. Watcher is that of the
        // library that was asked, even if the source comes from the built-in one.
        for (var library = this; library != null; library = library._builtIn)
        {
            if (library.Find(name, EntryKind.Template) is not { } entry)
                continue;
            var source = library.Source(entry);
            Watcher?.Included(source.Place.File);
            return source;
        }
        throw ContentException.Unknown("template", name, AllNames(typeof(SceneObject)));
    }

    /// <summary>Reads one part of a file. A mistake in it is reported, and the rest of the file is still read.</summary>
    public void Try(Place place, Action read)
    {
        try
        {
            read();
        }
        catch (ContentException wrong)
        {
            // The exception's own place is more exact, so it goes before the place that the caller
            // gave.
            Report(wrong.Place ?? place, wrong.Message);
        }
        catch (Exception failure)
        {
            // The innermost exception tells the actual cause, and the first line of its stack
            // where it happened.
            Report(place, $"{failure.GetBaseException().Message} {failure.GetBaseException().StackTrace?.Split('\n')[0].Trim()}");
        }
    }

    /// <summary>
    /// Bytes and atlas pages are left out, because Holds denies them for EngineObject. Pages come
    /// into being with their sprites.
    /// </summary>
    public void LoadEverything()
    {
        foreach (var entry in _package.Entries)
            if (Holds(entry.Kind, typeof(EngineObject)))
                Asset(entry);
    }

    /// <summary>
    /// Leaves the built-in library's assets alone. The destroyed objects stay in the dictionaries.
    /// </summary>
    public void DestroyAssets()
    {
        foreach (var asset in _loaded.Values)
            asset.Destroy();
        foreach (var page in _pages.Values)
            page.DestroyNow();
    }

    object? Load(string name, Type type) => LoadOwn(name, type) ?? _builtIn?.Load(name, type);

    object? LoadOwn(string name, Type type)
    {
        // Entry names are looked up with forward slashes, so "ui\button" finds "ui/button".
        if (!_entries.TryGetValue(name.Replace('\\', '/'), out var named))
            return null;
        foreach (var entry in named)
        {
            if (!Holds(entry.Kind, type))
                continue;
            // Text loses a leading byte order mark, which would otherwise be its first character.
            if (entry.Kind == EntryKind.Bytes)
                return type == typeof(string) ? Encoding.UTF8.GetString(_package.Read(entry)).TrimStart('\uFEFF') : _package.Read(entry);

            var asset = Asset(entry);
            // Holds judges only by kind, so the real type is tested here. A template without the
            // wanted component, or a data asset of another type, makes the search go on with the
            // next entry.
            if ((asset is SceneObject root ? PartOf(root, type) : asset) is { } part && type.IsInstanceOfType(part))
                return part;
        }
        return null;
    }

    /// <summary>
    /// Tells whether an entry of this kind could contain the type, without loading it. Data assets
    /// match in both directions: a base type fits every one, and a derived type may fit, which
    /// shows only after loading. Names can therefore list assets that LoadOwn then turns down.
    /// </summary>
    static bool Holds(EntryKind kind, Type type) => kind switch
    {
        EntryKind.Template => IsPartOfTemplate(type) || type.IsAssignableFrom(typeof(SceneObject)),
        EntryKind.Clip => type.IsAssignableFrom(typeof(Clip)),
        EntryKind.Sprite => type.IsAssignableFrom(typeof(Sprite)),
        EntryKind.Asset => type.IsAssignableFrom(typeof(DataAsset)) || typeof(DataAsset).IsAssignableFrom(type),
        EntryKind.Bytes => type == typeof(string) || type == typeof(byte[]) || type == typeof(object),
        _ => false,
    };

    EngineObject? Asset(Entry entry)
    {
        // The second test is on the object itself: one that is kept but no longer counts as true
        // is made again.
        if (_loaded.TryGetValue(entry.Offset, out var known) && known)
            return known;
        if (entry.Kind == EntryKind.Sprite)
            return _loaded[entry.Offset] = LoadSprite(entry);

        var source = Source(entry);
        Try(source.Place, () => Build(entry, source));
        // If Build fails midway, a template or data asset is returned as far as it was filled,
        // because it is already in _loaded. A clip is stored only once it has been read
        // completely, so a failed one gives null.
        return _loaded.GetValueOrDefault(entry.Offset);
    }

    // Each template or data asset is put into _loaded before it is filled, so that assets can refer to each other in a circle.
    void Build(Entry entry, Element source)
    {
        var name = Path.GetFileName(entry.Name);
        switch (entry.Kind, source.Tag)
        {
            case (EntryKind.Template, "object"):
                var builder = new TemplateBuilder(this, entry.Name, source);
                _loaded[entry.Offset] = builder.Root;
                builder.FillComponents();
                break;
            case (EntryKind.Clip, "clip"):
                _loaded[entry.Offset] = ClipReader.Read(source, name, this);
                break;
            case (EntryKind.Asset, _):
                // The element's tag is the name of the DataAsset type to create.
                var asset = _loaded[entry.Offset] = (DataAsset)Fields.Create(Literal.TypeNamed(source.Tag, typeof(DataAsset)));
                asset.Name = name;
                new Fields(this, null).Fill(asset, source);
                break;
            default:
                throw new ContentException($"a file in this folder starts with <{(entry.Kind == EntryKind.Clip ? "clip" : "object")}>");
        }
    }

    /// <summary>
    /// The first sprite of a page creates the page's texture, and later sprites share it. The
    /// texture gets a function that decodes the full or the half size, so no pixels are read here.
    /// </summary>
    Sprite LoadSprite(Entry entry)
    {
        var record = SpriteRecord.FromBytes(_package.Read(entry));
        if (!_pages.TryGetValue(record.Page, out var page) || !page)
        {
            var (width, height) = (record.PageWidth, record.PageHeight);
            _pages[record.Page] = page = new Texture(width, height, half => half
                ? new Pixels((width + 1) / 2, (height + 1) / 2, Decode(EntryKind.HalfPage))
                : new Pixels(width, height, Decode(EntryKind.FullPage)));
            (page.Name, page.Repeats) = ($"{_package.Name} {record.Page}", record.Repeats);
            if (Preloads && (Screen.IsWide || !record.IsBeside))
                page.Preload();
        }
        return record.ToSprite(Path.GetFileName(entry.Name), page);

        // Both sizes are stored under the page number, so the kind picks the right one, which the
        // package has to contain. This can run on another thread: _entries doesn't change after
        // the constructor, and Package.Read takes a lock.
        byte[] Decode(EntryKind size) => PagePixels.Decode(_package.Read(Find(record.Page.ToString(), size)!));
    }

    Element Source(Entry entry) => Element.FromBytes(_package.Read(entry));

    Entry? Find(string name, EntryKind kind) => _entries.GetValueOrDefault(name)?.Find(entry => entry.Kind == kind);
}
