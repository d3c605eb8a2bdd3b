/*
 * Step moves the clock first, since jobs, routines and the fixed passes below measure time by it.
 * Posted actions, due jobs and input come next, then updates, late updates and end-of-frame work.
 * Leftover fixed time carries over between frames until Reset.
 */
namespace Gemtide.Engine;

/// <summary>Runs everything that happens in a frame before it is drawn, always in the same order.</summary>
public static class Frame
{
    static float _unfixed;

    public static event Action? FixedPass;
    public static event Action? UpdatePass;
    public static event Action? LatePass;

    public static int TargetRate { get; set; } = 60;

    internal static void Step(float seconds)
    {
        Time.Advance(seconds);
        MainThread.RunQueue();
        Jobs.RunDue();
        Input.Deliver();

        // Runs zero or more times a frame: with a Delta of 0.05 and a FixedDelta of 0.02, twice,
        // leaving 0.01 for the next frame.
        for (_unfixed += Time.Delta; _unfixed >= Time.FixedDelta; _unfixed -= Time.FixedDelta)
            Guarded.Each(FixedPass);

        Physics2D.Step();
        Updates.RunStarts();
        Updates.RunUpdates();
        Routine.StepAll();
        Guarded.Each(UpdatePass);
        Tween.StepAll();
        Animator.StepAll();

        Updates.RunStarts();
        Updates.RunLateUpdates();
        Guarded.Each(LatePass);
        Scene.DestroyDoomed();

        Updates.RunStarts();
        Layout.RunChanged();
        Routine.StepThoseAtEndOfFrame();
        Audio.Step();
    }

    internal static void Reset()
    {
        FixedPass = UpdatePass = LatePass = null;
        _unfixed = 0;
    }
}
