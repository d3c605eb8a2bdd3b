/*
 * Sets the members of an object from a parsed element. Fill finds the member for a setting or
 * child element, reads a value of its type and stores it. The Read for text hands plain values to
 * Literal, while the Read for elements can call Fill again for a nested record, so the two recurse
 * down the tree. Paths and listeners are followed from the owner's transform, so the objects they
 * name must exist before Fill runs. Reading also takes some settings out of the elements.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Gemtide.Engine;

/// <summary>Fills components, data assets and records with the values that their elements contain.</summary>
/// <param name="owner">The object from which paths to other objects start; null for a data asset.</param>
sealed class Fields(Library library, SceneObject? owner)
{
    /// <returns>The members that were set.</returns>
    public List<Member> Fill(object target, Element element)
    {
        var members = new List<Member>();
        // This comes before the loop, which would otherwise look for members named "texture" or
        // "_..." on the material.
        if (target is Material material)
            TakeNamedValues(material, element);
        foreach (var setting in element.Settings)
            library.Try(setting.Place, () => Set(setting.Name, member => Read(member.Type, setting.Value)));
        // A child element also gets the member's present value, from which a nested record takes
        // whatever the element leaves out.
        foreach (var child in element.Children)
            library.Try(child.Place, () => Set(child.Tag, member => Read(member.Type, child, member.Get(target))));
        return members;

        void Set(string name, Func<Member, object?> read)
        {
            var member = Member.Named(target.GetType(), name);
            var value = read(member);
            // The existing signal object stays and takes over the new listeners, so code that
            // already holds it reaches them too.
            if (value is ISignal listeners && member.Get(target) is ISignal signal)
                signal.Listeners = listeners.Listeners;
            else
                member.Set(target, value);
            if (!members.Contains(member))
                members.Add(member);
        }
    }

    public object? Read(Type type, string text)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return text == "" ? null : Read(inner, text);
        if (typeof(ISignal).IsAssignableFrom(type))
            return ReadSignal(type, text);
        // Commas separate the items before an item is read: a list of Vector2 written "1 2, 3 4"
        // gives (1, 2) and (3, 4). Empty text gives an empty list.
        if (ItemType(type) is { } item)
            return List(type, item, Array.ConvertAll(Literal.Split(text, ','), word => Read(item, word)));
        if (type == typeof(AudioClip))
            return text == "" ? null : library.NeedSound(text);
        if (!type.IsInterface && !typeof(EngineObject).IsAssignableFrom(type))
            return Literal.Read(type, text);
        if (text == "")
            return null;
        return Library.IsPartOfTemplate(type) ? Refer(type, text) : library.Need(text, type);
    }

    object? Read(Type type, Element element, object? present)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (element.Text is { } text)
            return Read(type, text);
        if (type == typeof(string))
            return "";
        if (type == typeof(Clip))
            return ClipReader.Read(element, element.Take("name")?.Value ?? element.Tag, library);
        if (typeof(IDictionary).IsAssignableFrom(type))
            return ReadDictionary(type, element);
        if (ItemType(type) is { } item)
        {
            // The callback runs before the items are read, because reading can take settings out
            // of them, such as a clip's name.
            library.ListRead?.Invoke(item, element);
            return List(type, item, [.. element.Children.Select(child => ReadItem(item, child))]);
        }
        if (element is { Settings: [], Children: [var only] } && !type.IsSealed && Types.Named(only.Tag, type) is { } derived)
            return Read(derived, only, null);
        if (typeof(IInScene).IsAssignableFrom(type))
            return element is { Settings: [], Children: [] } ? null : throw new ContentException($"a {type.Name} is written as a path");
        if (type.IsAbstract)
            throw ContentException.Unknown($"class of {type.Name} named", element.Tag, Types.Derived(type).Select(each => each.Name));

        // Filling a shallow copy keeps the values that the element doesn't mention. A struct is
        // boxed here, and Fill changes that same box, so the result has the new values.
        var record = present is null or EngineObject ? Create(type) : Copier.Shallow(present);
        Fill(record, element);
        return record;
    }

    object? ReadItem(Type type, Element item)
    {
        // An item that can't be read stays null, so the items after it keep their positions.
        object? value = null;
        library.Try(item.Place, () => value = Read(item.Tag is "item" or "clip" ? type : Literal.TypeNamed(item.Tag, type), item, null));
        return value;
    }

    IDictionary ReadDictionary(Type type, Element element)
    {
        var dictionary = (IDictionary)Activator.CreateInstance(type)!;
        var kinds = type.GetGenericArguments();
        foreach (var item in element.Children)
            library.Try(item.Place, () =>
            {
                // The key is taken out first so that it isn't read as a member of the value. A
                // repeated key overwrites the earlier entry.
                var key = Read(kinds[0], item.Take("key")?.Value ?? "") ?? throw new ContentException("an entry needs a key");
                dictionary[key] = item is { Settings: [{ Name: "value" } value], Children: [] }
                    ? Read(kinds[1], value.Value)
                    : ReadItem(kinds[1], item);
            });
        return dictionary;
    }

    ISignal ReadSignal(Type type, string text)
    {
        var signal = (ISignal)Activator.CreateInstance(type)!;
        foreach (var listener in Literal.Split(text, ';'))
        {
            // "../Door:Open 2" gives the path "../Door", the method "Open" and the argument "2".
            // Later colons stay in the argument. A data asset has no owner to start from, so a
            // listener in it throws.
            if (listener.Split(':', 2, StringSplitOptions.TrimEntries) is not [var path, var rest] || owner is null)
                throw new ContentException($"a listener is written \"path:Method [argument]\", not \"{listener}\"");
            var words = rest.Split(' ', 2, StringSplitOptions.TrimEntries);
            var target = Follow(owner.Transform, path) ?? throw NoSuchObject(path);
            signal.Add(
                MethodCall.Find(target.Object, words[0], words.ElementAtOrDefault(1), type.GenericTypeArguments.FirstOrDefault(), this));
        }
        return signal;
    }

    object Refer(Type type, string text)
    {
        var words = text.Split(':', 2, StringSplitOptions.TrimEntries);
        var wanted = words.Length == 2 ? Literal.TypeNamed(words[1], type) : type;
        // An object found from the owner hides a template of the same name. Without an owner,
        // Follow returns null and the library is asked at once.
        var found = Follow(owner?.Transform, words[0])?.Object ?? library.Load<SceneObject>(words[0]) ?? throw NoSuchObject(words[0]);
        return Library.PartOf(found, wanted)
            ?? found.GetAllInChildren<Component>().Find(wanted.IsInstanceOfType)
            ?? throw ContentException.Unknown($"component on \"{words[0]}\" that is a", wanted.Name,
                found.Components.Select(each => each.GetType().Name));
    }

    /// <summary>Follows a path. A name in it stands for a child or, if no child has that name, for any object below.</summary>
    static Transform? Follow(Transform? from, string path)
    {
        foreach (var step in path.Split('/'))
            from = step switch
            {
                "." => from,
                ".." => from?.Parent,
                _ => from?.ChildList.Find(child => child.Name == step) ?? from?.Find(step),
            };
        return from;
    }

    ContentException NoSuchObject(string path)
    {
        // For "A/B/C" the suggestions are the paths below "A/B". If that doesn't exist, they are
        // the paths below the owner and the library's names.
        var lastStep = path.LastIndexOf('/');
        var parent = lastStep < 0 ? null : Follow(owner?.Transform, path[..lastStep]);
        var near = parent is not null
            ? PathsBelow(parent, path[..(lastStep + 1)])
            : owner is not null ? PathsBelow(owner.Transform, "") : [];
        return ContentException.Unknown("object or template", path,
            parent is not null ? near : near.Concat(library.AllNames(typeof(SceneObject))));
    }

    public static IEnumerable<string> PathsBelow(Transform from, string prefix) =>
        from.ChildList.SelectMany(child => PathsBelow(child, $"{prefix}{child.Name}/").Prepend(prefix + child.Name));

    void TakeNamedValues(Material material, Element element)
    {
        // The loop needs a copy because it changes the settings. Renamed ones go back into the
        // element, where Fill reads them as ordinary members; the others are stored as floats.
        foreach (var setting in element.Settings.ToArray())
        {
            if (setting.Name is not (['_', ..] or "texture"))
                continue;
            element.Settings.Remove(setting);
            if (setting.Name is "texture" or Material.MainTex)
                element.Set(setting with { Name = nameof(Material.Sprite) });
            else if (setting.Name is Material.TintColor)
                element.Set(setting with { Name = nameof(Material.Tint) });
            else
                library.Try(setting.Place, () => material.Set(setting.Name, Literal.Read<float>(setting.Value)));
        }
    }

    /// <summary>
    /// Without a parameterless constructor, no constructor or field initialiser runs, so members
    /// that aren't filled stay zero or null.
    /// </summary>
    public static object Create(Type type) => type.IsValueType || type.GetConstructor(Member.Declared, []) != null
        ? Activator.CreateInstance(type, nonPublic: true)!
        : RuntimeHelpers.GetUninitializedObject(type);

    /// <summary>
    /// Besides arrays, this accepts List and the generic interfaces it implements, such as
    /// IReadOnlyList. A HashSet gives null.
    /// </summary>
    static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.GenericTypeArguments is [var item] && type.IsAssignableFrom(typeof(List<>).MakeGenericType(item)) ? item
        : null;

    static object List(Type type, Type itemType, object?[] items)
    {
        var array = Array.CreateInstance(itemType, items.Length);
        for (var i = 0; i < items.Length; i++)
            array.SetValue(items[i], i);
        // The cast passes the array as one constructor argument. Without it, an array of
        // references would be spread over several.
        return type.IsInstanceOfType(array) ? array : Activator.CreateInstance(type, (object)array)!;
    }
}
