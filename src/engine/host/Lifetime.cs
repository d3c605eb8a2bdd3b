/*
 * Resets the engine's shared state for a run, relays focus and minimising to the scene, and tears
 * the state down. In a window, Begin runs on a starter thread, which TakeOver joins before End is
 * called.
 */
using System.Globalization;

namespace Gemtide.Engine;

/// <summary>Starts and ends the engine, in a window as well as in a test.</summary>
static class Lifetime
{
    public static void Begin(Action startGame)
    {
        // The second property covers threads that start later, so number formats don't depend on
        // the player's system there either.
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        MainThread.Clear();
        MainThread.Claim();
        Time.Reset();
        Device.IsRunning = true;
        (Display.IsFocused, Display.IsMinimized) = (true, false);
        Guarded.Each(startGame);
    }

    public static void Focus(bool focused)
    {
        Display.IsFocused = focused;
        if (!focused)
            Input.Cancel();
        Scene.TellAll(Callback.AppFocus, focused);
    }

    public static void Pause(bool paused)
    {
        Display.IsMinimized = paused;
        Scene.TellAll(Callback.AppPause, paused);
    }

    public static void End()
    {
        if (!Device.IsRunning)
            return;
        Scene.TellAll(Callback.AppQuit);
        Device.IsRunning = false;
        Scene.Clear();
        // Saving follows the AppQuit callbacks and Scene.Clear, so that settings changed during
        // these are stored too.
        Settings.Save();
        Secrets.Save();

        Updates.Clear();
        Jobs.Clear();
        Routine.Clear();
        Tween.Clear();
        Animator.Clear();
        Input.Clear();
        Audio.Clear();
        Frame.Reset();
        Device.WantsToQuit = false;
    }
}
