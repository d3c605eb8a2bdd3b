/*
 * Carries a level from its start until the player leaves it. Start removes any earlier space and
 * shows a new one holding the script; Complete then sets off Launch, which loads the script, fills
 * the space and launches it. Restarting, closing and moving on are static coroutines that find the
 * space through Running, so whatever they need from it must be read before it is destroyed.
 */
using System.Collections;
using ZMatchThree.Meta;

namespace ZMatchThree.Core;

/// <summary>The space in which a level runs. There is one at most.</summary>
public sealed class PuzzleSpace : Space
{
    public LevelScriptEvents scriptEvents = null!;

    LevelScriptBase script = null!;

    static PuzzleSpace? Running => all.OfType<PuzzleSpace>().FirstOrDefault();

    public static void TryToStart(LevelScriptBase script)
    {
        if (!PlayerData.silentMode)
            Start(script);
    }

    public static void Start(LevelScriptBase script)
    {
        KillAll<PuzzleSpace>();
        Show<PuzzleSpace>(space => space.script = script);
    }

    public override IEnumerator Complete()
    {
        // Launch runs as a coroutine of its own, so Complete ends without waiting for the level to
        // load.
        Launch().Run(coroutine);
        yield break;
    }

    IEnumerator Launch()
    {
        Page.Get(LevelPages.Loading)?.Show();
        LevelLabels.Set("Field.Limitation", "");
        while (!InitialPoint.IsLevelsLoaded)
            yield return null;

        AddItem(new SpaceCamera());
        AddItem(new CameraOperator { allowToMove = false, allowToRotate = false, allowToZoom = false });
        // A preview is only the short form; the rest must be there before the stars and extensions
        // are read.
        if (script.IsPreview)
            yield return script.LoadCompletely();

        (script as LevelScriptOrdered)?.OnSelect();
        context.SetArgument(script);
        OnLaunch();
        // Needs the events that OnLaunch has just fetched, and must come before the script
        // launches. BuildLevelNode raises this event and then waits for the field page, which the
        // handler shows.
        scriptEvents.onPlayerAttention += OnFirstAttention;
        script.Launch(context);
    }

    void OnLaunch()
    {
        AddItem(new LevelScriptPipeline { stars = script.stars });
        scriptEvents = context.GetArgument<LevelScriptEvents>()!;
        foreach (var extension in script.extensions)
        {
            if (extension.Emit() is { } content)
                AddItem(content);
        }
    }

    void OnFirstAttention()
    {
        // Only the first call switches the page.
        scriptEvents.onPlayerAttention -= OnFirstAttention;
        Page.Get(LevelPages.Field)?.Show();
    }

    public static void Restart() => Restarting().Run();

    public static IEnumerator Restarting()
    {
        yield return null;
        if (Running is not { } space)
            yield break;

        space.Destroy();
        // The local variable still gives the script after the space is destroyed.
        TryToStart(space.script);
    }

    public static void Close() => Closing().Run();

    public static IEnumerator Closing()
    {
        yield return Leaving();
        yield return null;
        Page.Get(LevelPages.Map)?.Show();
    }

    public static void NextLevel() => NextLevelLogic().Run();

    public static IEnumerator NextLevelLogic()
    {
        // Looked up before leaving, because GetNextLevel needs the running space, which Leaving
        // destroys.
        var next = GetNextLevel();
        yield return Leaving();
        yield return Page.Get(LevelPages.Map)?.ShowAndWait();
        // Without a next level the player stays on the map.
        if (next is null)
            yield break;

        yield return null;
        TryToStart(next);
    }

    static IEnumerator Leaving()
    {
        yield return Page.Get(LevelPages.Field)?.ShowAndWait();
        yield return Page.Get(LevelPages.Loading)?.ShowAndWait();
        // Destroyed only after the loading page has been shown and waited for.
        Running?.Destroy();
    }

    public static bool HasNextLevel() => GetNextLevel() is not null;

    /// <summary>
    /// Searches the current world alone: after order 7 it wants order 8 there. At the world's last
    /// level, or with no ordered level running, the result is null.
    /// </summary>
    public static LevelScriptOrdered? GetNextLevel() => Running?.script is LevelScriptOrdered current
        ? LevelWorld.all.Find(world => world.name == current.worldName)?.levels.Find(level => level.order == current.order + 1)
        : null;
}
