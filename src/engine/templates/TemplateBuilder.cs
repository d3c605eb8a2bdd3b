/*
 * Turns an element tree, with its includes expanded, into scene objects in two steps. The
 * constructor creates the dormant root, and Build adds objects and components recursively, noting
 * each component with its element in _unfilled. FillComponents must be called afterwards: it goes
 * through that list and writes the values, at a time when the template's objects exist.
 */
namespace Gemtide.Engine;

/// <summary>Builds a template. First it makes all objects, then it fills their components, so that these can refer to any object.</summary>
sealed class TemplateBuilder
{
    /// <summary>
    /// Build applies the settings in this order, whatever their order in the content file. Names
    /// without a case in Apply, such as "before", are listed for the Allow check.
    /// </summary>
    static readonly string[] Attributes =
        ["name", "use", "active", "tag", "rect", "pivot", "position", "angle", "scale", "text", "before", "after", "front"];

    readonly Library _library;
    /// <summary>
    /// Lets CheckOwnTracks tell this template's own tracks from those of shared clips.
    /// </summary>
    readonly string _file;
    readonly List<(Component Component, Element Element)> _unfilled = [];

    public TemplateBuilder(Library library, string path, Element source)
    {
        (_library, _file) = (library, source.Place.File);
        Root = SceneObject.Dormant(Path.GetFileName(path));
        Build(Root, new Includes(library).Expand(path, source));
    }

    public SceneObject Root { get; }

    public void FillComponents()
    {
        foreach (var (component, element) in _unfilled)
        {
            if (component is Animator animator)
            {
                CheckOwnTracks(animator.Object, element);
                animator.Machine = StateMachine.Read(element, _library);
            }
            component.Written = Copier.NotCopiedAnyway(new Fields(_library, component.Object).Fill(component, element));
            _library.Watcher?.Filled(_file, component, element);
        }
    }

    // Reports tracks that animate a missing object. Skips tracks from other files: several templates can share a clip, and it may animate
    // objects that this template doesn't have.
    void CheckOwnTracks(SceneObject animated, Element animator)
    {
        foreach (var state in animator.Children)
            foreach (var line in state.Children)
                if (line.Find("of") is { } of && of.Place.File == _file && Track.Follow(animated, ClipReader.Steps(of.Value)) is null)
                    _library.Report(
                        of.Place, ContentException.Unknown("object", of.Value, Fields.PathsBelow(animated.Transform, "")).Message);
    }

    void Build(SceneObject target, Element element)
    {
        // Components come before the settings, because the check below looks among them for one
        // that needs an area.
        foreach (var part in element.Children)
            if (!part.IsObject)
                _library.Try(part.Place, () => _unfilled.Add((target.Add(ComponentType(part)), part)));

        // A graphic or layout group with neither rect nor position fills its parent. This happens
        // before the settings are applied, so that a pivot or scale from the element isn't
        // overwritten.
        if (element["rect"] == null && element["position"] == null && Array.Exists(target.Components, NeedsArea))
            target.Rect.FillParent();
        _library.Try(element.Place, () => element.Allow(Attributes));
        foreach (var name in Attributes)
            if (element.Find(name) is { } setting)
                _library.Try(setting.Place, () => Apply(target, setting, element));

        // Children come last, since each needs its parent's Transform when it is created.
        foreach (var child in element.Children)
            if (child.IsObject)
                Build(new SceneObject(child["name"] ?? "object", target.Transform), child);
    }

    static void Apply(SceneObject target, Setting setting, Element element)
    {
        var (rect, value) = (target.Rect, setting.Value);
        switch (setting.Name)
        {
            case "active":
                target.SetActive(Literal.Read<bool>(value));
                break;
            case "tag":
                target.Tag = value;
                break;
            case "rect":
                // The pivot is needed here already, because the position of a stretched rect is
                // calculated from it. Without one, RectForm chooses a default for each axis.
                RectForm.Apply(rect, value, element["pivot"] is { } pivot ? Literal.Read<Vector2>(pivot) : null);
                break;
            case "pivot":
                rect.Pivot = Literal.Read<Vector2>(value);
                break;
            case "position" when element["rect"] != null:
                // The rect comes earlier in Attributes and has already set the anchored position.
                throw new ContentException("an object with a rect has its position in there");
            case "position":
                rect.LocalPosition = Literal.Read<Vector3>(value);
                break;
            case "angle":
                rect.LocalAngle = Literal.Read<float>(value);
                break;
            case "scale":
                rect.LocalScale = Literal.Scale(value);
                break;
        }
    }

    /// <summary>
    /// An abstract class can't be instantiated, so it is refused before target.Add gets it.
    /// </summary>
    static Type ComponentType(Element element) => Literal.TypeNamed(element.Tag, typeof(Component)) is { IsAbstract: false } type
        ? type
        : throw new ContentException($"{element.Tag} is abstract; name a class derived from it");

    static bool NeedsArea(Component component) => component is Graphic or LayoutGroup;
}
