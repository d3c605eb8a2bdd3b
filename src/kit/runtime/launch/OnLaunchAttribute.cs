using System.Collections;
using Zentro.Utilities;

namespace Zentro;

/// <summary>
/// Makes a static method a step of the launch. Steps with a lower order run first. If a step returns a routine, the next step waits for its
/// end.
/// </summary>
public sealed class OnLaunchAttribute(int order = 0) : StaticMethodAttribute
{
    /// <summary>Launch steps add their clean-up here. It runs once, before the steps of the next launch.</summary>
    public static Action? unload;

    static OnLaunchModifier[] launchModifiers = [];

    public int order { get; } = order;

    /// <summary>Must be called before the scene is loaded.</summary>
    public static void PreLaunch()
    {
        StaticMethods.GatherAhead();
        launchModifiers = Utils.EmitInheritors<OnLaunchModifier>();
        foreach (var modifier in launchModifiers)
            modifier.BeforeSceneLoaded();
    }

    /// <summary>Must be called after the scene's objects have been created.</summary>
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

    // If the step throws an exception, onFinished isn't called. The caller then ends the launch, because later steps rely on earlier ones.
    static IEnumerator Watched(IEnumerator step, Action onFinished)
    {
        while (step.MoveNext())
            yield return step.Current;
        onFinished();
    }
}

/// <summary>Subclasses are found automatically, and run code before the scene is loaded, before the launch steps and after them.</summary>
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
