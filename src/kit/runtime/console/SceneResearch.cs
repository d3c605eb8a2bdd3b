/*
 * Lets a developer walk the scene's tree from the console, one typed line at a time. Answer
 * matches the words to an action, and the actions share currentObject, which lasts between lines
 * because Commands keeps one instance of the command. Listing and selecting work on the children
 * of that object, or on the scene's roots when it is null. Details and Destroy need a selected
 * object, so Answer checks for one before it calls them.
 */
using System.Globalization;
using System.Reflection;

namespace Zentro.Terminal;

/// <summary>The console command that lists, shows and destroys objects in the tree of the scene.</summary>
public sealed class SceneResearch : InstantCommand
{
    const string Root = "@Root";

    const string SelectUsage = """
        scene select @1 - to select a child with index # 1
        scene select ABC - to select a child with ABC name
        scene select @parent - to select the parent
        scene select @root - to select the root of the scene
        """;

    /// <summary>
    /// The selected object, or null for the root of the scene. If other code destroys the object, the root is selected instead.
    /// </summary>
    SceneObject? currentObject { get => field ? field : null; set; }

    /// <summary>
    /// Read again on each access, so an index refers to the children as they are now, not as they
    /// were when last listed.
    /// </summary>
    SceneObject[] Children => currentObject is { } parent ? [.. parent.Transform.Children.Select(child => child.Object)] : Scene.Roots;

    static string NothingSelected => ZConsole.Error("No object is selected");

    public override string GetName() => "scene";

    public override string Help() => HelpFor(
        ("list", "show list of child objects"),
        ("select ABC", "select child object with ABC name"),
        ("select @3", "select third child object"),
        ("select @parent", "select parent object"),
        ("select @root", "select root of the scene"),
        ("details", "show details of selected object"),
        ("destroy", "destroy selected object"));

    /// <summary>
    /// The order of the cases matters. The case for a null selection comes first, so the parent
    /// case can rely on currentObject. Both named targets must come before the general '@' case,
    /// which would try to read "root" as a number. The name case takes several words, so "select
    /// Big Door" looks for "Big Door".
    /// </summary>
    protected override string Answer(string[] args) => args switch
    {
        ["list"] => List(),
        ["select"] => SelectUsage,
        ["select", "@root" or "@parent"] when currentObject is null => ZConsole.Warning($"{Root} is already selected"),
        ["select", "@root"] => Select(null),
        ["select", "@parent"] => Select(currentObject!.Transform.Parent?.Object),
        ["select", ['@', .. var index]] => SelectByIndex(index),
        ["select", .. var name] => SelectByName(string.Join(' ', name)),
        ["details"] => currentObject is { } shown ? Details(shown) : NothingSelected,
        ["destroy"] => currentObject is { } doomed ? Destroy(doomed) : NothingSelected,
        _ => Usage(),
    };

    static string Details(SceneObject shown)
    {
        var place = shown.Transform;
        List<string> lines =
        [
            ZConsole.Success($"Details of {shown.Name}"),
            Line("active", shown.ActiveSelf),
            Line("tag", shown.Tag),
            Line("position", place.LocalPosition),
            Line("angle", place.LocalAngle),
            Line("scale", place.LocalScale),
            Line("size", shown.Rect.Size),
        ];
        foreach (var component in shown.GetAll<Component>())
        {
            lines.Add(ZConsole.Alias(component.GetType().Name));
            lines.AddRange(ValuesOf(component));
        }

        return string.Join('\n', lines);
    }

    // Leaves out properties that can't be set, because reading such a property may have side effects.
    static IEnumerable<string> ValuesOf(Component component)
    {
        const BindingFlags open = BindingFlags.Public | BindingFlags.Instance;
        var type = component.GetType();
        // Indexers are left out because GetValue without an index would throw. A getter that
        // throws ends the whole answer, and the console prints the error instead of the details.
        return type.GetFields(open).Select(field => Line(field.Name, field.GetValue(component))).Concat(type.GetProperties(open)
            .Where(property => property is { CanRead: true, SetMethod.IsPublic: true } && property.GetIndexParameters() is [])
            .Select(property => Line(property.Name, property.GetValue(component))));
    }

    /// <summary>
    /// A value has to stay on one line of the console, so its line breaks become spaces. Plain
    /// keeps tags inside the value from styling the output.
    /// </summary>
    static string Line(string name, object? value) =>
        $"   {name}: {ZConsole.Plain($"{value ?? "null"}".ReplaceLineEndings(" ").Ellipsis(80)!)}";

    string List()
    {
        // Numbering starts at 0, and SelectByIndex takes the same numbers.
        var lines = Children.Select((child, index) => $"{index}. {child.Name}").DefaultIfEmpty("None...");
        return string.Join('\n', lines.Prepend(ZConsole.Success($"Childs of {currentObject?.Name ?? Root}")));
    }

    string SelectByIndex(string word)
    {
        // A bare "@" leaves an empty word, which fails here. "@-1" does parse, but
        // ElementAtOrDefault returns null for it, so it is reported as out of range.
        if (!int.TryParse(word, CultureInfo.InvariantCulture, out var index))
            return ZConsole.Error("Wrong format!");
        return Children.ElementAtOrDefault(index) is { } child ? Select(child) : ZConsole.Error("Out or range!");
    }

    /// <summary>
    /// The match is exact and case-sensitive, and the first of several children with the same name
    /// wins.
    /// </summary>
    string SelectByName(string name) =>
        Array.Find(Children, child => child.Name == name) is { } found ? Select(found) : ZConsole.Error("The child is not found");

    string Select(SceneObject? target)
    {
        currentObject = target;
        return ZConsole.Success($"{target?.Name ?? Root} is selected");
    }

    string Destroy(SceneObject doomed)
    {
        // The parent is read before the object is destroyed. A root object has none, so the
        // selection returns to the root.
        currentObject = doomed.Transform.Parent?.Object;
        doomed.Destroy();
        return ZConsole.Success($"{doomed.Name} is destroyed");
    }
}
