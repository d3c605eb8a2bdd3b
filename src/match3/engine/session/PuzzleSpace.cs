/*
 * Runs one level from its loading page until the player is back on the map. Start replaces any
 * running space, and Complete sets off Launch, which waits for the level list and the loading
 * page, adds the items and launches the script. The field page appears when the script first calls
 * for the player's attention. Restarting, Closing and NextLevelLogic find the space through
 * Running; the last two go out through Leaving.
 */
using System.Collections;
using Zentro.ComposedPages;
using ZMatchThree.Meta;
using ZMatchThree.Seasons;
using Page = Zentro.Page;

namespace ZMatchThree.Core;

/// <summary>The space in which a level runs. There is at most one.</summary>
public sealed class PuzzleSpace : Space
{
    public LevelScriptEvents scriptEvents = null!;

    LevelScriptBase script = null!;

    public Referee referee { get; private set; } = null!;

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
        // Started as a routine of its own, so Complete ends at once instead of lasting through the
        // page animations and loading.
        Launch().Run(coroutine);
        yield break;
    }

    IEnumerator Launch()
    {
        while (Page.HasActiveAnimations)
            yield return null;
        Page.Get(LevelPages.Loading)?.Show();
        LevelLabels.Set("Field.Limitation", "");

        // The level map uses the same camera, so the loading page must cover the map before this space moves the camera.
        while (!InitialPoint.IsLevelsLoaded || Page.HasActiveAnimations)
            yield return null;

        AddItem(new SpaceCamera());
        AddItem(new CameraOperator { allowToMove = false, allowToRotate = false, allowToZoom = false });
        if (script.IsPreview)
            yield return script.LoadCompletely();

        (script as LevelScriptOrdered)?.OnSelect();
        context.SetArgument(script);
        referee = Referee.Of(script);
        // Has to come before the subscription below, because it sets scriptEvents. The
        // subscription in turn precedes script.Launch, so a call for attention during the launch
        // isn't missed.
        OnLaunch();
        if (script.local)
            AddScenery();
        scriptEvents.onPlayerAttention += OnFirstAttention;
        script.Launch(context);
        LevelDebug.Offer(this, referee);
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

    void AddScenery()
    {
        AddItem(new FieldRectController());
        if (!string.IsNullOrEmpty(script.background.name))
            AddItem(new LevelBackground { info = script.background });
        if (script is LevelScriptOrdered level)
            LevelMap.storage.GetItem<LevelMap>(map => map.worldName == level.worldName)?.ApplyAccent();
    }

    void OnFirstAttention()
    {
        // Unsubscribes first, so later calls for attention neither offer the boosters again nor
        // reopen the field page.
        scriptEvents.onPlayerAttention -= OnFirstAttention;
        if (LevelBooster.ShowLevelBoosters(this) is { } choosing)
            choosing.ContinueWith(ShowField).Run(coroutine);
        else
            ShowField();

        static void ShowField() => Page.Get(LevelPages.Field)?.Show();
    }

    public static void Restart() => Restarting().Run();

    public static IEnumerator Restarting()
    {
        yield return null;
        if (Running is not { } space)
            yield break;

        space.Destroy();
        // TryToStart starts nothing in silent mode, so a restart then only removes the level.
        TryToStart(space.script);
    }

    public static void Close() => Closing().Run();

    public static IEnumerator Closing()
    {
        var mayLeave = false;
        yield return LoseLifeWarrning(answer => mayLeave = answer);
        if (mayLeave)
            yield return Leaving(next: null);
    }

    /// <summary>
    /// Answers true if there is no life system or its lock is off. The lock is read again after the
    /// popup, whose BurnLife callback may have changed it. If the lock is on but there is no Popup
    /// page, no warning appears and the answer is false, so Closing stays in the level.
    /// </summary>
    public static IEnumerator LoseLifeWarrning(Action<bool>? passCallback)
    {
        var lives = Integration.Get<LifeSystem>();
        if (lives is { data.lifeLock: true } && ComposedPage.ByID("Popup") is { } host)
        {
            var warning = new LoseLifePopup(lives.BurnLife);
            host.Show(warning);
            yield return warning.Wait();
        }

        passCallback?.Invoke(lives is not { data.lifeLock: true });
    }

    public static void NextLevel() => NextLevelLogic().Run();

    /// <summary>
    /// Not an iterator itself, so GetNextLevel runs at the call, while the space that it reads
    /// still exists. Leaving destroys that space later.
    /// </summary>
    public static IEnumerator NextLevelLogic() => Leaving(GetNextLevel());

    static IEnumerator Leaving(LevelScriptOrdered? next)
    {
        // Remembered so that a space started during the page changes can be told from the one
        // being left. It may be null; then there is nothing to destroy.
        var left = Running;
        foreach (var page in new[] { LevelPages.Field, LevelPages.Loading })
        {
            yield return Page.Get(page)?.ShowAndWait();

            // If a login has started the server's board meanwhile, the player stays there instead of going to the map.
            if (Running != left)
            {
                Page.Get(LevelPages.Field)?.Show();
                yield break;
            }
        }

        left?.Destroy();
        yield return Page.Get(LevelPages.Map)?.ShowAndWait();
        if (next is null || Running)
            yield break;

        // With a level map open, the next level is only selected there; otherwise it starts
        // directly.
        if (all.OfType<LevelMapSpace>().FirstOrDefault() is { } map)
            map.Select(next);
        else
            TryToStart(next);
    }

    public static bool HasNextLevel() => GetNextLevel() is not null;

    /// <summary>
    /// Looks only in the current world: after order 7 it seeks order 8 there, and a world's last
    /// level gives null.
    /// </summary>
    public static LevelScriptOrdered? GetNextLevel() => Running?.script is LevelScriptOrdered current
        ? LevelWorld.all.Find(world => world.name == current.worldName)?.levels.Find(level => level.order == current.order + 1)
        : null;
}
