/*
 * Keeps a list of views and refreshes the visible ones when Invoke is called. Views that join or
 * leave during a pass go into a queue, which Invoke works off after the pass. InvokeDelayed only
 * notes a time; the WatchingDelay coroutine, started at launch, compares it with the clock each
 * frame and calls Invoke.
 */
using System.Collections;

namespace Zentro;

public interface IUIRefresh
{
    bool visible { get; }

    void Refresh();
}

public sealed class UIRefreshAction(Action refresh, Func<bool>? isVisible = null) : IUIRefresh
{
    public bool visible => isVisible?.Invoke() ?? true;

    public void Refresh() => refresh();
}

/// <summary>Updates all visible views with one call, so that there needn't be an event for each value that is shown.</summary>
public static class UIRefresh
{
    /// <summary>
    /// While this is true, Invoke does nothing. A delayed call that falls due in that time is used
    /// up without a refresh.
    /// </summary>
    public static bool mute;

    static readonly List<IUIRefresh> uiRefreshes = [];
    static readonly Queue<(IUIRefresh View, bool Joins)> deferred = new();
    static bool refreshExecuting;
    static float? nextInvokeTime;

    public static void Add(IUIRefresh view)
    {
        if (refreshExecuting)
            deferred.Enqueue((view, true));
        else
            uiRefreshes.Add(view);
    }

    public static void Remove(IUIRefresh view)
    {
        if (refreshExecuting)
            deferred.Enqueue((view, false));
        else
            uiRefreshes.Remove(view);
    }

    public static void Invoke()
    {
        if (mute || refreshExecuting)
            return;

        // Changing the list inside the foreach would make it throw, so this flag sends Add and
        // Remove to the queue. It also stops a view's Refresh from starting a nested pass.
        refreshExecuting = true;
        foreach (var view in uiRefreshes)
            Guarded.Run(view, RefreshIfVisible);
        refreshExecuting = false;

        while (deferred.TryDequeue(out var change))
        {
            if (!change.Joins)
            {
                uiRefreshes.Remove(change.View);
                continue;
            }
            // This view missed the pass, so it is refreshed now, without asking whether it is
            // visible.
            uiRefreshes.Add(change.View);
            Guarded.Run(change.View, static view => view.Refresh());
        }
    }

    /// <summary>Calls <see cref="Invoke"/> after the delay. If several such calls are waiting, only the earliest is made.</summary>
    public static void InvokeDelayed(float delay)
    {
        // At time 10, a delay of 2 is due at 12. A further call with 0.5 moves that to 10.5, and
        // nothing is left for 12.
        var due = Time.Real + delay;
        if (nextInvokeTime is null || due < nextInvokeTime)
            nextInvokeTime = due;
    }

    static void RefreshIfVisible(IUIRefresh view)
    {
        if (view.visible)
            view.Refresh();
    }

    [OnLaunch(-99)]
    static void OnLaunch()
    {
        WatchingDelay().Run();
        OnLaunchAttribute.unload += () =>
        {
            uiRefreshes.Clear();
            deferred.Clear();
        };
    }

    static IEnumerator WatchingDelay()
    {
        while (true)
        {
            if (nextInvokeTime is { } due && due <= Time.Real)
            {
                nextInvokeTime = null;
                Invoke();
            }
            yield return null;
        }
    }
}
