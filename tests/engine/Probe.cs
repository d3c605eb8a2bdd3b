/*
 * Writes each callback it gets as "name callback" into a list, which several probes may share, so
 * that a test can read the order of calls across objects. Updating and Ending run after their
 * callback has been noted.
 */
namespace Gemtide.Engine.Tests;

/// <summary>A component that notes in a list which of its callbacks were called.</summary>
sealed class Probe : Component
{
    public List<string> Diary { get; init; } = [];
    public Action? Updating { get; set; }
    public Action? Ending { get; set; }

    /// <summary>
    /// The list is set before Add, so that even callbacks made during Add land in it.
    /// </summary>
    public static Probe On(SceneObject target, List<string> diary) => (Probe)target.Add(new Probe { Diary = diary });

    protected override void OnCreated() => Note("created");
    protected override void OnEnabled() => Note("enabled");
    protected override void OnStart() => Note("start");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnDisabled() => Note("disabled");
    protected override void OnRectChanged() => Note("resized");
    protected override void OnAppQuit() => Note("quit");

    protected override void OnUpdate()
    {
        Note("update");
        Updating?.Invoke();
    }

    protected override void OnDestroyed()
    {
        Note("destroyed");
        Ending?.Invoke();
    }

    void Note(string callback) => Diary.Add($"{Name} {callback}");
}
