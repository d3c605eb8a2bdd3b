/*
 * Gives the template and animator tests a component with many kinds of fields, such as references,
 * lists, a dictionary, an asset and a curve. Templates fill the fields and call Note and Count by
 * name, and Calls keeps what was called, beginning with the creation.
 */
using System.Runtime.CompilerServices;

namespace Gemtide.Engine.Tests;

sealed class Showcase : Component
{
    public List<string> Calls = [];
    public Showcase? Other;
    public SceneObject? Template;
    public List<Row> Rows = [];
    public Dictionary<string, Label> Labels = [];
    public ShowcaseSettings? Settings;
    public int[] Numbers = [];
    public Curve? Curve;
    public float Level;
    public int RunTime;
    Label? _label = null;

    public Label? Label => _label;
    public Signal<int> Counted { get; } = new();

    /// <summary>
    /// Runs when the assembly is loaded, before any test can read a template that names these
    /// types.
    /// </summary>
    [ModuleInitializer]
    internal static void Register() => Types.Register(typeof(Showcase).Assembly);

    protected override void OnCreated() => Calls.Add($"created below {Transform.Parent?.Name}");

    protected override void OnFieldsChanged() => RunTime++;

    void Note(string text) => Calls.Add(text);

    void Count(int number) => Calls.Add($"{number}");

    public class Row
    {
        /// <summary>
        /// An item without an amount keeps this 7.
        /// </summary>
        public int Amount = 7;
    }

    public sealed class ChestRow : Row
    {
        public Transform? Chest;
    }
}

sealed class ShowcaseSettings : DataAsset
{
    public Sprite? Icon;
    public Showcase? Template;
}

/// <summary>Stands in for the game's class of this name, which the shared templates use and the engine's tests don't have.</summary>
public sealed class VexoButton : UiButton
{
    internal Color _disabledColor = Color.White;
}

public sealed class BackgroundButton : UiButton;
