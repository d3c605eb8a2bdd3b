/*
 * Runs the end of a won level. Logic waits in Completion until the gameplay reports the level as
 * complete, marks the field, saves the score, celebrates, removes the field and then shows the
 * result page. During the bonus the player can press a fast-forward button: FastForwarding hides
 * the board and swaps the simulation, and Settling, which waits for the board to rest between
 * bonus steps, then runs many updates in one frame.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Ends a level that was won: saves the best score, plays the bonus and shows the stars.</summary>
public sealed class LevelCompleteNode : LevelFinalNode
{
    /// <summary>
    /// ReachGoals just waits for completion, NoMoves also completes the level when a shuffle isn't
    /// possible, Force completes it as soon as the board is at rest, and None turns the node off.
    /// </summary>
    public enum CompleteType { ReachGoals, NoMoves, Force, None }

    const string FastForwardButton = "Field.FastForward";
    const float FastForwardScale = 15;
    const float BurstSeconds = 0.3f;
    const int BurstUpdates = 200;
    const float StarPause = 0.25f;

    public string bonusID = "";
    public CompleteType completeType;

    /// <summary>
    /// Null removes the action and hides the button. A visible button with an animator becomes
    /// inactive only after its Hide animation, which would otherwise be cut off.
    /// </summary>
    public static void SetFastForwardButton(Action? action)
    {
        if (Behaviour.GetByID<Button>(FastForwardButton) is not { } button)
            return;

        button.SetAction(action);
        var animator = button.Object.Get<ContentAnimator>();
        if (action is not null)
        {
            button.active = true;
            animator?.Play("Show");
        }
        else if (button.active && animator)
            animator.PlayAndWait("Hide").ContinueWith(() => button.active = false).Run();
        else
            button.active = false;
    }

    public override void OnCreate() => bonusID = LevelContent.storage.GetDefault<CompleteBonus>()?.ID ?? "";

    public override void OnLauch() => Behaviour.GetByID<Button>(FastForwardButton)?.active = false;

    public override IEnumerator Logic(object[] args)
    {
        if (LiveField(args) is not { } field || completeType == CompleteType.None)
            yield break;

        // This can take the whole level, so the field may have been killed by the time it returns.
        yield return Completion(field);

        // Two branches of a script may end in this node, but the level is completed only once.
        if (!field || field.complete)
            yield break;

        // There is no wait between the check and this line, so a second branch can't slip in
        // between. The flag also keeps EmitBombsNode and LayersControllerNode from changing the
        // field during the bonus.
        field.complete = true;

        // The score is saved before the bonus, and again whenever the bonus adds to it, so that a player who leaves early keeps it.
        RecordScore();
        // Repeated calls do no harm, because LevelScriptOrdered ignores a score that isn't higher
        // than the best one.
        context.GetArgument<LevelScriptEvents>()!.onAddScore += _ => RecordScore();
        // Without a bonus for this ID the whole celebration is skipped, including the page for
        // reached goals.
        if (LevelContent.GetItem<CompleteBonus>(bonusID)?.Clone() is { } bonus)
            yield return Celebrating(field, bonus);
        yield return field.Hiding();
        field.Kill();
        yield return ShowingResults(context.Get<Score>()!);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("bonus", bonusID);
        writer.Write("completeType", completeType);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        bonusID = reader.Read<string>("bonus") ?? "";
        reader.Read("completeType", ref completeType);
    }

    /// <summary>
    /// Takes turns between letting the board settle and running one step of the bonus, until the
    /// bonus is complete. A bonus that is complete from the start gives no feedback, but the board
    /// still settles once.
    /// </summary>
    static IEnumerator PlayingBonus(Field field, CompleteBonus bonus)
    {
        field.AddContent(bonus);
        if (!bonus.IsComplete())
            yield return field.Feedback(bonus.feedback);

        while (true)
        {
            yield return Settling(field);
            if (bonus.IsComplete())
                yield break;

            yield return field.Borrow(bonus.Logic());
        }
    }

    /// <summary>
    /// Normally waits frame by frame until the board is at rest. In fast forward it updates the
    /// field repeatedly within a frame, and yields on every 200th pass or when the gate grants
    /// access. Without those yields the game would freeze until the board came to rest.
    /// </summary>
    static IEnumerator Settling(Field field)
    {
        var gate = new DelayedAccess(BurstSeconds, DelayedAccess.AccessMoment.ThisMoment);
        for (var updates = 1; !field.gameplay.IsAtRest; updates++)
        {
            if (field.simulation is FastForwardSimulation && updates % BurstUpdates != 0 && !gate.GetAccess())
                field.ForceUpdate();
            else
                yield return null;
        }
    }

    static IEnumerator FastForwarding(Field field)
    {
        // Taken away first, so that a second press can't start this routine again.
        SetFastForwardButton(null);
        yield return field.Hiding();
        field.space.time.Scale = FastForwardScale;
        // The bonus goes on while the board is being hidden, so the field may be gone by now.
        if (!field)
            yield break;

        // The board is hidden, because it would look half empty: a FastForwardSimulation doesn't draw new chips.
        field.root.LocalScale = Vector3.Zero;
        // The simulation is swapped when the next task starts, not in the middle of the current
        // one, and Hurry unsubscribes itself so that this happens once.
        field.events.onStartTask += Hurry;

        void Hurry(LevelGameplay.Task task)
        {
            field.events.onStartTask -= Hurry;
            field.SetSimulation(new FastForwardSimulation());
        }
    }

    IEnumerator Completion(Field field)
    {
        var gameplay = field.gameplay;
        if (completeType == CompleteType.NoMoves)
            field.events.onShuffleIsNotPossible += gameplay.NextTask<LevelCompleteTask>;

        while (field && !gameplay.IsLevelComplete())
        {
            // Waits for rest, so that moves still in progress are finished before the level is
            // completed.
            if (completeType == CompleteType.Force && gameplay.IsAtRest)
                gameplay.NextTask<LevelCompleteTask>();
            yield return null;
        }

        // This delegate equals the one added above, as target and method are the same. For the
        // other types nothing was added, and removing it has no effect.
        field.events.onShuffleIsNotPossible -= gameplay.NextTask<LevelCompleteTask>;
    }

    IEnumerator Celebrating(Field field, CompleteBonus bonus)
    {
        if (Page.Get(LevelPages.GoalsAreReached) is { } cheer)
        {
            yield return cheer.ShowAndWait();

            // If the player has opened the pause page meanwhile, that page stays.
            if (Page.GetCurrent() == cheer)
                Page.Back();
        }

        // Without a limitation in the context there is no bonus, though the page above has been
        // shown.
        if (!context.Contains<LevelLimitation>())
            yield break;

        SetFastForwardButton(() => FastForwarding(field).Run(Scheduler));
        yield return PlayingBonus(field, bonus);
        SetFastForwardButton(null);
    }

    // Saves at least 1, because a best score of 0 stands for a level that was never won.
    void RecordScore() =>
        (context.GetArgument<LevelScriptBase>() as LevelScriptOrdered)?.RecordScore(Math.Max(context.Get<Score>()!.value, 1));

    IEnumerator ShowingResults(Score score)
    {
        if (context.GetArgument<LevelScriptBase>() is LevelScriptOrdered level)
        {
            LevelLabels.Set("WorldName", level.worldName);
            LevelLabels.Set("LevelNumber", level.order.ToString());
        }

        LevelLabels.Set("Score", score.value.ToString());
        var stars = Behaviour.GetAll<LevelCompleteStar>().ToList();
        // Reset before the page opens, so that stars from an earlier result aren't seen on it.
        stars.ForEach(star => star.No());
        yield return Page.Get(LevelPages.Complete)?.ShowAndWait();

        // Stars are awarded from the lowest number up, and those with the same number together. If
        // 1 and 2 are reached, there are two steps, each followed by a pause of 0.25 seconds.
        var reached = stars.Where(star => score.StarIsReached(star.number)).OrderBy(star => star.number);
        foreach (var alike in reached.GroupBy(star => star.number))
        {
            alike.ForEach(star => star.Award());
            yield return new WaitTimeSpan(StarPause);
        }
    }
}
