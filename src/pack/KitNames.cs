/*
 * Checks that names used in the kit's files are defined, and defined once, and reports each
 * mistake through the callback. CheckIds fills a table from each kind of reference to the names it
 * may use, then walks the entries of each file, where KindOf picks the set to look an entry up in.
 * CheckTexts works apart from it and compares the language files with the list of languages and
 * the keys in use. Both read KitFile.Entries, so the files must be parsed first.
 */
using Zentro;
using Zentro.Services;
using Zentro.Store;
using ZMatchThree.Core;

namespace Gemtide.Pack;

/// <summary>
/// Finds names in the kit's files that are defined twice or not at all. The game gives no error for them: it takes the first of two, or
/// nothing.
/// </summary>
sealed class KitNames(string contentFolder, IReadOnlyList<KitFile> files, Action<Place, string> report)
{
    /// <summary>
    /// IdsIn compares these with KitFile.Name, so they must match it exactly. If no given file has
    /// the name, the set of IDs stays empty and each reference to it is reported.
    /// </summary>
    const string Store = "Data/Store.zs", Integrations = "Data/Integrations.zs", Contents = "Data/LevelContent.zs";

    /// <summary>
    /// For each kind of reference that <see cref="KindOf"/> returns: the file with the objects that such a reference can name, and their
    /// class.
    /// </summary>
    static readonly Dictionary<string, (string File, Type Type)> References = new()
    {
        ["itemID"] = (Store, typeof(InventoryItem)),
        ["currencyID"] = (Store, typeof(Currency)),
        ["iapID"] = (Integrations, typeof(IAP)),
        ["gamePlay"] = (Contents, typeof(LevelGameplay)),
        ["physic"] = (Contents, typeof(ChipPhysic)),
        ["bonus"] = (Contents, typeof(CompleteBonus)),
        ["bombs"] = (Contents, typeof(SlotContent)),
        ["bomb"] = (Contents, typeof(Chip)),
        ["first"] = (Contents, typeof(Chip)),
        ["second"] = (Contents, typeof(Chip)),
        ["mix"] = (Contents, typeof(ChipMix)),
        ["contentID"] = (Contents, typeof(SlotContent)),
        [nameof(ContentInfo)] = (Contents, typeof(LevelContent)),
    };

    /// <summary>
    /// These keys, and those in the two lists below, are checked in every file and in whatever
    /// object holds them, because KindOf passes them through unchanged.
    /// </summary>
    static readonly string[] SpriteKeys = ["icon", "miniIcon", "iconName", "overlay"];

    static readonly string[] TemplateKeys =
    [
        "body", "bodyName", "buttonName", "slotRenderer", "slotHighlighter", "line", "levelLine", "levelButton",
        "verticalWallBody", "horizontalWallBody", "cornerBody", "destroyingEffect", "layerDownEffect", "scoreEffect",
        "nodeEffect", "nodeEffectName", "effectName", "jumpingEffectName", "collectingEffect",
        "locations", "characterName", "handName",
    ];

    static readonly string[] SoundKeys = ["path", "paths"];

    public void CheckIds()
    {
        var known = References.ToDictionary(reference => reference.Key, reference => IdsIn(reference.Value.File, reference.Value.Type));
        // Pictures in art are known by file name alone, those in assets by their path:
        // art/gems/red.svg is "red", but assets/gems/red.svg is "gems/red".
        AddNames(SpriteKeys, [.. NamesBelow("art", "*.svg").Select(Path.GetFileName), .. NamesBelow("assets", "*.svg")]);
        AddNames(TemplateKeys, [.. NamesBelow("templates/kit", "*.xml").Select(Path.GetFileName)]);
        AddNames(SoundKeys, [.. NamesBelow("sounds/ogg", "*.ogg").Select(name => $"{name}.ogg")]);
        AddNames(["worldName"], [.. files.SelectMany(file => ValuesOf(file, "world"))]);
        foreach (var file in files)
        {
            // A level's layers and tags are defined in the level's own file.
            known["layerID"] = known[nameof(LayersControllerNode.LayerAction)] = IdsIn(file.Name, typeof(SlotLayerBase));
            // Replaces the tags of the previous file. One value can hold several: "a, b;c" gives
            // a, b and c.
            known["tag"] = [.. ValuesOf(file, "tags").SelectMany(tags => tags.Split([',', ';'], StringSplitOptions.TrimEntries))];
            foreach (var list in new[] { "items", "nodes" })
                CheckDoubles(file, ListedIn(file, list).Select(IdIn).OfType<Reader.Entry>(), id => id.value);
            foreach (var holder in file.Entries)
            {
                // Within one object, a key may stand only once. Entries of a plain list have no
                // key, so CheckDoubles skips them.
                CheckDoubles(file, holder.childs, entry => entry.key);
                foreach (var entry in holder.childs)
                    if (known.TryGetValue(KindOf(entry, holder), out var ids))
                        CheckReferences(file, entry, ids);
            }
        }

        // If there are no names of a kind, as in some tests, references to names of this kind are not checked.
        void AddNames(string[] keys, HashSet<string?> names)
        {
            if (names.Count > 0)
                Array.ForEach(keys, key => known[key] = names);
        }
    }

    public void CheckTexts()
    {
        var languages = files.Where(file => file.Name.StartsWith(LanguageContent.Folder + '/'))
            .ToDictionary(file => Path.GetFileNameWithoutExtension(file.Name));
        // Remove also takes the list itself out of the dictionary, or the loop below would check
        // it as a language.
        if (!languages.Remove(Path.GetFileNameWithoutExtension(LanguageContent.iniFileName), out var list))
            return;

        // An empty text or a doubled comma yields an empty name, which is then reported as an
        // unknown language.
        var listed = list.Text.Split(',', StringSplitOptions.TrimEntries);
        if (Array.Find(listed, name => !languages.ContainsKey(name) || !Enum.IsDefined(typeof(Language), name)) is { } wrong)
        {
            report(list.PlaceOf(null), ContentException.Unknown("language with a file of texts", wrong, languages.Keys).Message);
            return;
        }

        var used = LocalizationKeysProvider.GetKeys().ToHashSet();
        foreach (var (name, file) in languages)
        {
            var texts = ListedIn(file, "content");
            var unused = texts.Where(text => !used.Contains(text.key!)).ToList();
            foreach (var text in unused)
                report(file.PlaceOf(text), ContentException.Unknown("use for the text", text.key!, used).Message);
            // Missing texts are reported only if no text is unused. A misspelt key causes both, as
            // "play/titel" has no use and "play/title" no text, and the first message already
            // leads to it.
            if (!listed.Contains(name))
                report(file.PlaceOf(null), $"{list.Name} doesn't name this language");
            else if (unused.Count == 0 && used.Except(texts.Select(text => text.key!)).ToList() is { Count: > 0 } missing)
                report(file.PlaceOf(null), $"there is no text for {string.Join(", ", missing)}");
        }
    }

    // "ID" and "id" can be the holder's own ID or refer to another object. The holder's type tells which.
    static string KindOf(Reader.Entry entry, Reader.Entry holder) => entry.key switch
    {
        "ID" => TypeOf(holder)?.Name ?? "",
        "id" when TypeOf(holder) == typeof(ContentInfo) => "contentID",
        var key => key ?? "",
    };

    static Type? TypeOf(Reader.Entry entry) => SerializablePacker.FindType(new Reader(entry).FindEntry("type")?.value ?? "");

    static Reader.Entry? IdIn(Reader.Entry entry) => new Reader(entry).FindEntry("ID");

    /// <summary>
    /// Takes the first list of this name in the order of the text, or an empty one if there is
    /// none.
    /// </summary>
    static List<Reader.Entry> ListedIn(KitFile file, string list) => file.Entries.FirstOrDefault(entry => entry.key == list)?.childs ?? [];

    static IEnumerable<string> ValuesOf(KitFile file, string key) =>
        file.Entries.Where(entry => entry.key == key).Select(entry => entry.value).OfType<string>();

    /// <summary>
    /// Gives paths relative to the folder, without extension and with forward slashes on any
    /// system, as the kit's files write them.
    /// </summary>
    IEnumerable<string> NamesBelow(string folder, string pattern) =>
        from path in Packer.FilesIn(Path.Combine(contentFolder, folder), pattern)
        select Path.ChangeExtension(Path.GetRelativePath(Path.Combine(contentFolder, folder), path), null).Replace('\\', '/');

    /// <summary>
    /// Objects at any depth count, and so do subclasses of the type. One without an ID puts null
    /// into the set, which CheckReferences leaves out of its message.
    /// </summary>
    HashSet<string?> IdsIn(string name, Type type) =>
    [
        .. from file in files
        where file.Name == name
        from entry in file.Entries
        where TypeOf(entry)?.IsAssignableTo(type) == true
        select IdIn(entry)?.value,
    ];

    /// <summary>
    /// An entry with children is a list, and each child's value is checked as a name; otherwise the
    /// entry's own value is. Empty values refer to nothing and are skipped.
    /// </summary>
    void CheckReferences(KitFile file, Reader.Entry entry, HashSet<string?> ids)
    {
        foreach (var name in entry.HasChilds ? entry.childs : [entry])
            if (name.value is { Length: > 0 } id && !ids.Contains(id))
                report(file.PlaceOf(name), ContentException.Unknown($"\"{entry.key}\" named", id, ids.OfType<string>()).Message);
    }

    /// <summary>
    /// Reports each repetition but not the first use, so three equal names give two reports. Case
    /// matters; null and empty names are ignored.
    /// </summary>
    void CheckDoubles(KitFile file, IEnumerable<Reader.Entry> entries, Func<Reader.Entry, string?> nameOf)
    {
        var seen = new HashSet<string>();
        foreach (var entry in entries)
            if (nameOf(entry) is { Length: > 0 } name && !seen.Add(name))
                report(file.PlaceOf(entry), $"there is a \"{name}\" before this one");
    }
}
