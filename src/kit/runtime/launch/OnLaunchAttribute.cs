using System.Collections;
using Zentro.Utilities;

namespace Zentro;

/// <summary>Makes a static method a step of the launch. Lower orders run first; a step that returns a routine is waited for.</summary>
public sealed class OnLaunchAttribute(int order = 0) : StaticMethodAttribute
{
    /// <summary>Clean-up that steps leave behind; it runs once, ahead of the steps of the next launch.</summary>
    public static Action? unload;

    static OnLaunchModifier[] launchModifiers = [];

    public int order { get; } = order;

    /// <summary>To be called once, before the scene is loaded.</summary>
    public static void PreLaunch()
    {
        StaticMethods.GatherAhead();
        launchModifiers = Utils.EmitInheritors<OnLaunchModifier>();
        foreach (var modifier in launchModifiers)
            modifier.BeforeSceneLoaded();
    }

    /// <summary>To be called once, after the scene's objects were created.</summary>
    public static void Launch()
    {
        GlobalCoroutine.Instance.Initialize();
        Launching().Run();
    }

    static IEnumerator Launching()
    {
        foreach (var modifier in launchModifiers)
            yield return modifier.PreLoad();

        using (var timer = new ExecutionTimer("OnLaunch", report => Log.Info(report)))
        {
            var steps = StaticMethods.With<OnLaunchAttribute>().OrderBy(step => step.Attribute.order).ToList();
            timer.Flash("Reflection");

            unload?.Invoke();
            unload = null;

            foreach (var (method, _) in steps)
            {
                if (method.Call() is IEnumerator routine)
                {
                    var finished = false;
                    yield return Watched(routine, () => finished = true);
                    if (!finished)
                        yield break;
                }
                timer.Flash($"{method.DeclaringType!.Name}:{method.Name}");
            }
        }

        foreach (var modifier in launchModifiers)
            yield return modifier.PostLoad();
    }

    // The scheduler lets a parent go on after a failed routine, but later steps rely on the earlier ones.
    static IEnumerator Watched(IEnumerator step, Action onFinished)
    {
        while (step.MoveNext())
            yield return step.Current;
        onFinished();
    }
}

/// <summary>Every subclass gets a say before the scene loads, before the launch steps and after them.</summary>
public abstract class OnLaunchModifier
{
    public virtual void BeforeSceneLoaded()
    {
    }

    public virtual IEnumerator PreLoad()
    {
        yield break;
    }

    public virtual IEnumerator PostLoad()
    {
        yield break;
    }
}
