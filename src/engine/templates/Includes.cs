/*
 * Merges a written element into the template it names. Expand builds the template's element first,
 * recursively if that template uses another, and Override then applies the written settings, child
 * objects and components to it. Children are matched with those inherited from the template:
 * OverrideChild matches objects by name, and OverrideComponent matches components by class.
 * Control attributes such as "use", "remove" and "before" are taken off while merging, so the
 * written element is used up.
 */
namespace Gemtide.Engine;

/// <summary>
/// Resolves the attribute <c>use</c>. An element with it starts as a copy of the template that the attribute names. The element's own
/// attributes and children then change that copy.
/// </summary>
sealed class Includes(Library library)
{
    /// <summary>
    /// Holds the templates being expanded at the moment. A name leaves when its expansion ends, so
    /// two siblings can use one template, but A &gt; B &gt; A throws.
    /// </summary>
    readonly List<string> _chain = [];

    public Element Expand(string name, Element written)
    {
        if (_chain.Contains(name))
            throw new ContentException($"a template includes itself: {string.Join(" > ", _chain)} > {name}");
        _chain.Add(name);
        var expanded = Expand(written);
        _chain.RemoveAt(_chain.Count - 1);
        return expanded;
    }

    Element Expand(Element written)
    {
        var result = new Element("object", written.Place);
        if (written.Take("use") is { } use)
        {
            library.Try(use.Place, () => result = Expand(use.Value, library.TemplateSource(use.Value)));
            // "ui/Button" gives the name "Button". It is set before Override, so a name written on
            // the element wins.
            result.Set(use with { Name = "name", Value = use.Value[(use.Value.LastIndexOf('/') + 1)..] });
        }
        Override(result, written);
        return result;
    }

    void Override(Element target, Element written)
    {
        var text = written.Take("text");
        // A new rect drops the inherited pivot. The written settings follow, so a pivot written
        // beside the rect is kept.
        if (written["rect"] != null)
            target.Take("pivot");
        written.Settings.ForEach(target.Set);

        List<Element> inherited = [.. target.Children];
        foreach (var child in written.Children)
            library.Try(child.Place, () =>
            {
                if (child.IsObject)
                    OverrideChild(target, inherited, child);
                else
                    OverrideComponent(target, inherited, child);
            });

        // The text waits until the children are merged, so a Label that this same element adds can
        // receive it.
        if (text == null)
            return;
        if (FirstLabel(target) is { } label)
            label.Set(text with { Name = "Text" });
        else
            library.Report(text.Place, "text needs a Label on or below the object");
    }

    void OverrideChild(Element parent, List<Element> inherited, Element written)
    {
        var name = written.Find("name");
        // "Panel/Title" goes down to the existing child "Panel" and continues there with the name
        // "Title".
        if (name?.Value.Split('/', 2) is [var first, var rest])
        {
            var inner = Child(parent, first);
            written.Set(name with { Value = rest });
            OverrideChild(inner, [.. inner.Children], written);
            return;
        }

        var (before, after) = (written.Take("before"), written.Take("after"));
        var child = name == null ? null : inherited.Find(old => old.IsObject && old["name"] == name.Value);
        if (Flag(written, "remove"))
        {
            parent.Children.Remove(Child(parent, name?.Value ?? ""));
            return;
        }

        if (child == null)
        {
            // A new child goes before the first inherited one marked front: [A, B front] and a new
            // C give [A, C, B].
            var front = parent.Children.FindIndex(other => other.IsObject && other["front"] == "true" && inherited.Contains(other));
            parent.Children.Insert(front < 0 ? parent.Children.Count : front, child = Expand(written));
        }
        else if (written["use"] != null)
        {
            parent.Children[parent.Children.IndexOf(child)] = child = Expand(written);
        }
        else
        {
            Override(child, written);
        }

        if ((before ?? after) is not { } order)
            return;
        // The sibling's index is looked up after the child's removal, which may shift it. Moving C
        // after A in [A, B, C] inserts at 0 + 1 and gives [A, C, B].
        var sibling = Child(parent, order.Value);
        parent.Children.Remove(child);
        parent.Children.Insert(Math.Max(0, parent.Children.IndexOf(sibling)) + (before == null ? 1 : 0), child);
    }

    static void OverrideComponent(Element target, List<Element> inherited, Element written)
    {
        var type = Literal.TypeNamed(written.Tag, typeof(Component));
        // An inherited component of the same class is preferred, then one of a base class, then
        // one of a derived class.
        var old = Flag(written, "add") ? null
            : inherited.Find(other => !other.IsObject && TypeOf(other) == type)
            ?? inherited.Find(other => !other.IsObject && TypeOf(other).IsAssignableFrom(type))
            ?? inherited.Find(other => !other.IsObject && type.IsAssignableFrom(TypeOf(other)));
        if (Flag(written, "remove"))
        {
            target.Children.Remove(old ?? throw new ContentException($"there is no {written.Tag} to remove"));
            return;
        }
        if (old == null)
        {
            target.Children.Add(written);
            return;
        }

        // A matched component leaves the list, so a second written one of the same class overrides
        // the next.
        inherited.Remove(old);
        if (TypeOf(old).IsAssignableFrom(type))
            old.Tag = written.Tag;
        foreach (var setting in written.Settings)
        {
            // An attribute replaces the same member's child element. If that stayed, Fill would
            // read it after the attributes and undo the change.
            old.Children.RemoveAll(part => part.Tag.Equals(setting.Name, StringComparison.OrdinalIgnoreCase));
            old.Set(setting);
        }
        foreach (var part in written.Children)
            OverridePart(old, part);
    }

    static void OverridePart(Element component, Element written)
    {
        var isState = written.Tag == "state";
        var old = written.Tag == "go"
            ? null
            : component.Children.Find(part => part.Tag == written.Tag && (!isState || part["name"] == written["name"]));
        if (Flag(written, "remove"))
        {
            component.Children.Remove(
                old ?? throw new ContentException($"there is no {written["name"] ?? written.Tag} to remove", written.Place));
            return;
        }
        if (old == null)
        {
            component.Children.Add(written);
            return;
        }

        // A state with a new clip or children drops the old clip's settings, so its length and
        // wrap don't carry over.
        if (isState && (written["clip"] != null || written.Children.Count > 0))
        {
            old.Settings.RemoveAll(setting => setting.Name is "clip" or "length" or "wrap");
            old.Children.Clear();
        }
        // Old settings stay unless they are written again: speed=1 loop=true with a written
        // speed=2 gives loop=true speed=2. Children aren't merged; written ones replace the whole
        // old set.
        written.Settings.InsertRange(0, old.Settings.FindAll(setting => written.Find(setting.Name) == null));
        if (written.Children.Count == 0)
            written.Children.AddRange(old.Children);
        component.Children[component.Children.IndexOf(old)] = written;
    }

    static Element? FirstLabel(Element target)
    {
        // The object's own Label comes first, then the search goes depth first through its child
        // objects. A class derived from Label doesn't match.
        var label = target.Children.Find(child => !child.IsObject && TypeOf(child) == typeof(Label));
        for (var i = 0; label == null && i < target.Children.Count; i++)
            if (target.Children[i].IsObject)
                label = FirstLabel(target.Children[i]);
        return label;
    }

    static Element Child(Element parent, string name) =>
        parent.Children.Find(child => child.IsObject && child["name"] == name)
        ?? throw ContentException.Unknown(
            "child", name, parent.Children.Where(child => child.IsObject).Select(child => child["name"] ?? ""));

    static Type TypeOf(Element component) => Literal.TypeNamed(component.Tag, typeof(Component));

    static bool Flag(Element element, string name) => element.Take(name) is { } flag && Literal.Read<bool>(flag.Value);
}
