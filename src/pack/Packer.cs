/*
 * Drives the whole build from Run: plain files, server files, kit files and the icon go straight
 * to the output folder, while the content folder and each bundle become packages in memory.
 * Mistakes don't stop the run at once. Try turns exceptions about content into problems, the
 * checks call Report, and both fill one bag that later steps look at before they start. Packages
 * are written, and leftover files deleted, only if that bag is still empty at the end. A second
 * Output serves as a cache for drawn images, with names made from the hash or key of what was
 * drawn.
 */
using System.Collections.Concurrent;
using System.Text;
using System.Xml;
using ZMatchThree.Core;
using ConfigTools = Pelagon.ConfigTools;
using Entry = (Gemtide.Engine.EntryKind Kind, string Name, byte[] Bytes);

namespace Gemtide.Pack;

/// <summary>
/// Equality by value lets Run drop a problem that was reported twice.
/// </summary>
readonly record struct Problem(Place Place, string Message);

/// <summary>Turns the content folder into packages and plain files. It also loads all content once, to find mistakes in it.</summary>
sealed class Packer(string source, string outputFolder, string cacheFolder)
{
    /// <summary>
    /// These names also decide which folders count as bundles. Documents and Art read them by their
    /// own literals, so a new kind has to be added there too.
    /// </summary>
    static readonly string[] PackedFolders = ["art", "templates", "clips", "assets"];

    /// <summary>
    /// Files that don't match the pattern aren't shipped: a text file in "fonts", for example,
    /// stays behind.
    /// </summary>
    static readonly (string From, string Pattern, string To)[] PlainFolders =
    [
        ("fonts", "*.ttf", "fonts"), ("sounds/ogg", "*.ogg", AudioClip.Folder), ("rules", "*", "rules"),
    ];

    static Packer() => Vexo.Registration.RegisterTypes();

    readonly Output _output = new(outputFolder);
    readonly Output _cache = new(cacheFolder);
    /// <summary>
    /// Packages are built on several threads that all report here, hence a concurrent bag. It has
    /// no useful order, so Run sorts its contents.
    /// </summary>
    readonly ConcurrentBag<Problem> _problems = [];

    public List<Problem> Run()
    {
        CopyPlainFiles();
        ShipServerFiles();
        CheckRecords();
        ShipKitFiles();
        DrawIcon();
        var bundlesFolder = Path.Combine(source, "bundles");
        // The content folder must stay first: index 0 gets the built-in package's name, is written
        // outside "bundles/", and is the library that Check hands to all the others.
        string[] folders = [source, .. BundlesIn(bundlesFolder)];
        var names = Array.ConvertAll(folders, folder => folder == source ? Resources.PackageName : NameOf(folder, bundlesFolder));
        var packages = new byte[folders.Length][];
        // Each task fills only its own slot, so the array needs no lock and keeps the order of the
        // folders.
        Parallel.For(0, folders.Length, i => packages[i] = Package.Write(names[i], [.. Documents(folders[i]), .. Art(folders[i])]));
        // A file that failed is missing from its package, so loading the packages now would only
        // add errors that follow from the first one.
        if (_problems.IsEmpty)
            Check(packages);
        if (_problems.IsEmpty)
            MeasureSounds();

        // Steps skipped after a problem haven't marked their files as kept. Cleaning up then would
        // delete good files of an earlier run, such as the list of sound lengths.
        if (_problems.IsEmpty)
        {
            for (var i = 0; i < packages.Length; i++)
                _output.Put((i == 0 ? "" : "bundles/") + names[i] + Package.Extension, packages[i]);
            _output.RemoveTheRest();
            _cache.RemoveTheRest();
        }
        return [.. _problems.Distinct().OrderBy(problem => problem.Place.File).ThenBy(problem => problem.Place.Line)];
    }

    /// <summary>The files below a folder, in the same order on every system, so that the same content gives the same bytes.</summary>
    public static IEnumerable<string> FilesIn(string folder, string pattern = "*") => Directory.Exists(folder)
        ? Directory.EnumerateFiles(Path.GetFullPath(folder), pattern, SearchOption.AllDirectories)
            .Where(path => !Path.GetFileName(path).StartsWith('.'))
            .OrderBy(path => NameOf(path, folder), StringComparer.Ordinal)
        : [];

    /// <summary>Reads a text file, and refuses it if some bytes can't be decoded: players would see wrong characters there.</summary>
    public static string ReadText(string path)
    {
        // Decoding doesn't fail on broken bytes but puts U+FFFD in their place, so the first such
        // character shows where the mistake is. The text before it gives the line.
        var text = File.ReadAllText(path);
        return text.IndexOf('\uFFFD') is >= 0 and var at
            ? throw new ContentException("a sign here is not written in UTF-8", Place.After(text.AsSpan(0, at), path))
            : text;
    }

    // A bundle's name may hold slashes, so bundles lie at any depth. A folder is a bundle if it has a content folder such as "art".
    static IEnumerable<string> BundlesIn(string folder) => Directory.Exists(folder)
        ? Directory.EnumerateDirectories(folder, "*", SearchOption.AllDirectories)
            .Where(bundle => PackedFolders.Any(kind => Directory.Exists(Path.Combine(bundle, kind))))
        : [];

    /// <summary>
    /// Gives names with forward slashes on every system: "bundles/locations/a" seen from "bundles"
    /// is "locations/a". Entry names, output paths and the sort order of FilesIn build on this.
    /// </summary>
    static string NameOf(string path, string folder) => Path.GetRelativePath(folder, path).Replace('\\', '/');

    void CopyPlainFiles()
    {
        foreach (var (from, pattern, to) in PlainFolders)
            foreach (var path in FilesIn(Path.Combine(source, from), pattern))
                _output.Put(Path.Combine(to, NameOf(path, Path.Combine(source, from))), File.ReadAllBytes(path));
    }

    /// <summary>
    /// Maps each sound's path below the folder, extension included, to its length in seconds.
    /// </summary>
    void MeasureSounds()
    {
        var (folder, lengths) = (Path.Combine(source, "sounds/ogg"), new Dictionary<string, float>());
        foreach (var path in FilesIn(folder, "*.ogg"))
            Try(path, () => lengths.Add(NameOf(path, folder), SecondsOf(path)));
        _output.Put(AudioClip.LengthsFile, Encoding.UTF8.GetBytes(Json.Write(lengths)));

        static float SecondsOf(string path)
        {
            try
            {
                return Decoding.SecondsOf(path);
            }
            catch (ArgumentException)
            {
                // Try doesn't catch ArgumentException, so without this change of type one broken
                // sound would end the run instead of being reported.
                throw new ContentException("this is no Ogg Vorbis sound");
            }
        }
    }

    /// <summary>
    /// Names are taken relative to the content folder, so they keep their "server/" prefix:
    /// "server/a/b.svg" is drawn to "server/a/b.png", and other files are copied as they are.
    /// </summary>
    void ShipServerFiles()
    {
        foreach (var path in FilesIn(Path.Combine(source, "server")))
        {
            if (path.EndsWith(".svg"))
                Try(path, () => _output.Put(Path.ChangeExtension(NameOf(path, source), "png"), Png(path)));
            else
                _output.Put(NameOf(path, source), File.ReadAllBytes(path));
        }
    }

    byte[] Png(string path)
    {
        var drawing = new Drawing(path, Path.GetFileName(path));
        var key = $"{drawing.Hash.Replace(' ', '-')}.png";
        // Asking the cache also marks the file as kept, so images still in use survive
        // RemoveTheRest, and those of changed drawings go.
        if (_cache.Get(key) is { } drawn)
            return drawn;
        using var svg = drawing.Load();
        var png = Drawing.Png(svg.Picture!, drawing.Width, drawing.Height);
        _cache.Put(key, png);
        return png;
    }

    // Compares the JSON files of "rules" and "server" with the code that will read them.
    void CheckRecords()
    {
        var files = new Dictionary<string, JsonFile>();
        foreach (var path in new[] { "rules", "server" }.SelectMany(folder => FilesIn(Path.Combine(source, folder), "*.json")))
            Try(path, () => files.Add(NameOf(path, source), new JsonFile(path)));
        ServerCheck.CheckNames(Report);
        foreach (var (name, file) in files)
            ServerCheck.CheckRecords(name, file, Report);
        if (files.TryGetValue("rules/sounds.json", out var sounds))
            SoundCheck.Run(sounds, [.. FilesIn(Path.Combine(source, "sounds/ogg")).Select(Path.GetFileNameWithoutExtension)!], Report);
        // Stops at any problem found so far in the run, not just in these files. Without
        // "server/game.json" there are no numbers to check.
        if (!_problems.IsEmpty || !files.ContainsKey("server/game.json"))
            return;
        ServerCheck.CheckNumbers(source, files, Report);
        if (!_problems.IsEmpty)
            return;
        // These two checks take files by name directly, which throws if one is missing, so they
        // wait until the checks before them have found nothing.
        ServerCheck.CheckSpecials(files["rules/board.json"], Report);
        ServerCheck.CheckBundles(source, files, Report);
    }

    void ShipKitFiles()
    {
        // The count at the start lets the stages below ignore problems from earlier steps. With 2
        // problems from the server files, they go on as long as the count is still 2.
        var (folder, reported) = (Path.Combine(source, "data"), _problems.Count);
        var files = new List<KitFile>();
        // A file that can't be read or expanded is reported and left out of the list, which also
        // holds back the stages that need a complete set.
        foreach (var path in FilesIn(folder))
            Try(path, () => files.Add(new KitFile(path, NameOf(path, folder), Expanded(path))));
        foreach (var file in files)
            _output.Put(file.Name, file.ShippedBytes());

        var names = new KitNames(source, files, Report);
        Report(files.SelectMany(file => file.Parse()));
        if (_problems.Count == reported)
            names.CheckIds();

        // Reading an object may load other files from the output folder, so all of them must have been written before.
        (var shipped, Folders.Shipped) = (Folders.Shipped, outputFolder);
        // Each stage relies on the ones before: parsing, ids, objects, the level list, then texts.
        // The first one to report something keeps the later ones from running.
        if (_problems.Count == reported)
            Report(files.SelectMany(file => file.CheckObjects()));
        if (_problems.Count == reported && LevelList.Write(files, Report) is { } levels)
            _output.Put(LevelScriptOrderedPreviews.FilePath, Encoding.UTF8.GetBytes(levels));
        if (_problems.Count == reported)
            names.CheckTexts();
        // The folder is static state, so it is put back for the steps that follow, such as Check.
        Folders.Shipped = shipped;
    }

    /// <summary>
    /// The calls run from the inside out: LevelCells works on the text that BoardRules has already
    /// filled in.
    /// </summary>
    string Expanded(string path) => LevelCells.WriteInto(BoardRules.WriteInto(ReadText(path), path, source), path);

    /// <summary>
    /// An icon is optional. If the drawing is gone, nothing marks the old icon files as kept, and a
    /// run without problems deletes them.
    /// </summary>
    void DrawIcon()
    {
        var path = Path.Combine(source, "app-icon.svg");
        if (!File.Exists(path))
            return;
        Try(path, () =>
        {
            using var svg = new Drawing(path, "app-icon").Load();
            _output.Put("icon/Icon.bmp", AppIcon.Bmp(svg.Picture!));
            _output.Put("icon/Icon.ico", AppIcon.Ico(svg.Picture!));
            _output.Put("icon/Icon.icns", AppIcon.Icns(svg.Picture!));
        });
    }

    List<Entry> Documents(string folder)
    {
        var entries = new List<Entry>();
        // An entry's name is its path below the kind's folder without the last extension:
        // "templates/ui/Shop.xml" becomes "ui/Shop". Drawings in "assets" are left to Art.
        foreach (var (name, kind) in new[] { ("templates", EntryKind.Template), ("clips", EntryKind.Clip), ("assets", EntryKind.Asset) })
            foreach (var path in FilesIn(Path.Combine(folder, name)).Where(path => kind != EntryKind.Asset || !path.EndsWith(".svg")))
                Try(path, () => entries.Add(Document(path, Path.ChangeExtension(NameOf(path, Path.Combine(folder, name)), null), kind)));
        // If nothing matches, Find returns an empty tuple whose Bytes is null, and no digest is
        // added. The digest is made from the bytes that ship, after comments have been taken out.
        if (entries.Find(entry => entry.Name == ConfigTools.ConfigResource).Bytes is { } config)
            entries.Add(DigestOf(config));
        return entries;
    }

    // A digest of the SDK's configuration. The SDK can store a patch for the configuration, and ignores the patch once this digest has
    // changed.
    static Entry DigestOf(byte[] config) => (EntryKind.Bytes, Pelagon.Data.Config.ConfigHash.Resource,
        Encoding.UTF8.GetBytes(ConfigTools.GetChecksum(Encoding.UTF8.GetString(config))));

    /// <summary>
    /// XML is parsed for every kind, and templates and clips allow nothing else. Among assets, JSON
    /// is checked and loses its comments, and other files go in byte for byte.
    /// </summary>
    Entry Document(string path, string name, EntryKind kind)
    {
        if (Path.GetExtension(path) == ".xml")
            return (kind, name, Element.Parse(ReadText(path), NameOf(path, source)).ToBytes());
        if (kind != EntryKind.Asset)
            throw new ContentException("only .xml files belong here");
        if (Path.GetExtension(path) != ".json")
            return (EntryKind.Bytes, name, File.ReadAllBytes(path));
        var json = new JsonFile(path);
        SdkConfig.Check(name, json, Report);
        return (EntryKind.Bytes, name, json.WithoutComments());
    }

    List<Entry> Art(string folder)
    {
        var drawings = new List<Drawing>();
        var assets = Path.Combine(folder, "assets");
        // Drawings in "art" go by file name alone, those in "assets" by their path:
        // "art/gems/red.svg" is "red", "assets/ui/red.svg" is "ui/red". Two files called "red.svg"
        // in different folders of "art" therefore clash.
        var files = FilesIn(Path.Combine(folder, "art"), "*.svg").Select(path => (path, Path.GetFileName(path)))
            .Concat(FilesIn(assets, "*.svg").Select(path => (path, NameOf(path, assets))));
        foreach (var (path, name) in files)
            Try(path, () =>
            {
                var drawing = new Drawing(path, Path.ChangeExtension(name, null));
                if (drawings.Exists(other => other.Name.Equals(drawing.Name, StringComparison.OrdinalIgnoreCase)))
                    throw new ContentException($"another drawing is named \"{drawing.Name}\" too");
                drawings.Add(drawing);
            });

        var pages = AtlasPage.LayOut(drawings);
        var pixels = new Entry[pages.Count][];
        // The index serves as the name of the page's entries and as the page number in the sprite
        // records, so the two must keep agreeing.
        Parallel.For(0, pages.Count, i => pixels[i] = Pixels(pages[i], i.ToString()));
        // Sorting by the list of drawings makes the order of sprites follow the files, not their
        // places on the pages.
        var sprites =
            from page in pages.Index()
            from spot in page.Item.Spots
            let drawing = spot.Drawing
            let record = new SpriteRecord(page.Index, page.Item.Width, page.Item.Height, spot.X, spot.Y, drawing.Width, drawing.Height,
                drawing.Pivot, drawing.Slice, drawing.Repeats, drawing.IsBeside)
            orderby drawings.IndexOf(drawing)
            select (EntryKind.Sprite, drawing.Name, record.ToBytes());
        return [.. sprites, .. pixels.SelectMany(sizes => sizes)];
    }

    Entry[] Pixels(AtlasPage page, string name)
    {
        var (fullKey, halfKey) = (page.Key + ".full", page.Key + ".half");
        var (full, half) = (_cache.Get(fullKey), _cache.Get(halfKey));
        // Drawing yields both sizes together, so if either is missing from the cache, both are
        // made again.
        if (full == null || half == null)
        {
            try
            {
                (full, half) = page.Draw();
            }
            catch (AggregateException failures) when (failures.InnerExceptions.All(e => e is ContentException))
            {
                // One page holds many drawings, so there is no single path to fall back on as in
                // Try: each exception from Draw must carry its own place. Other kinds of failure
                // aren't caught and end the run.
                foreach (var e in failures.InnerExceptions.Cast<ContentException>())
                    Report(e.Place!.Value, e.Message);
                return [];
            }
            // The cache holds the encoded form that goes into the package, so a page found there
            // needs no further work.
            _cache.Put(fullKey, full = PagePixels.Encode(full));
            _cache.Put(halfKey, half = PagePixels.Encode(half));
        }
        return [(EntryKind.FullPage, name, full), (EntryKind.HalfPage, name, half)];
    }

    void Check(byte[][] packages)
    {
        // Stays null only for the first package. The libraries of the bundles get the first one,
        // so that they can be loaded on top of it.
        Library? builtIn = null;
        var finished = new TemplateCheck();
        foreach (var package in packages)
        {
            var library = new Library(Package.OpenChecked(package), builtIn)
            {
                Report = Report,
                Watcher = finished,
                ListRead = (itemType, list) => KeyedLists.Check(itemType, list, Report),
                SoundFolder = Path.Combine(outputFolder, AudioClip.Folder),
                Preloads = false,
            };
            library.LoadEverything();
            builtIn ??= library;
        }
        // One watcher serves all libraries, so its problems are read only after the last package
        // has been loaded.
        Report(finished.Problems);
    }

    /// <summary>
    /// Runs the work for one file and turns its mistakes into problems, so that the loop around it
    /// goes on to the next file. Exceptions of other types pass through and end the run.
    /// </summary>
    void Try(string path, Action read)
    {
        try
        {
            read();
        }
        catch (XmlException e)
        {
            // The XML reader's messages for a bare ampersand don't mention it: "a & b" fails on
            // EntityName, and "a&b c" on a missing ';'. Both get a clearer text.
            var isAmpersand = e.Message.Contains("EntityName") || e.Message.Contains("expected token is ';'");
            Report(new Place(path, e.LineNumber), isAmpersand ? "a plain & is written &amp;" : e.Message);
        }
        catch (Exception e) when (e is ContentException or FileNotFoundException)
        {
            Report((e as ContentException)?.Place ?? new Place(path, 1), e.Message);
        }
    }

    void Report(IEnumerable<Problem> problems)
    {
        foreach (var problem in problems)
            Report(problem.Place, problem.Message);
    }

    /// <summary>
    /// Relative paths are resolved against the content folder, so one file always has one spelling
    /// when problems are compared and sorted. Absolute paths stay as they are.
    /// </summary>
    void Report(Place place, string message) =>
        _problems.Add(new Problem(place with { File = Path.GetFullPath(place.File, Path.GetFullPath(source)) }, message));
}
