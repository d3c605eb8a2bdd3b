using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Waits for the player's move. Only now may outside code have the board.</summary>
public sealed class WaitTask : LevelGameplay.InternalTask
{
    /// <summary>The move has come; the task ends with its next step.</summary>
    public bool HasMove { get; private set; }

    bool IsTaskQueued => gameplay.GetNextTask() is not null;

    public override IEnumerator Logic()
    {
        HasMove = false;
        yield return Page.WaitAnimation();

        if (gameplay.IsLevelComplete())
        {
            while (!IsTaskQueued)
                yield return gameplay.DoExternalTasks();
            yield break;
        }

        if (field.referee.JudgeRest(gameplay))
            yield break;

        if (gameplay.IsGoalFailed() || !gameplay.AllowToMove())
        {
            gameplay.SetFailReason(FailReason.Context);
            gameplay.NextTask<LevelFailedTask>();
            yield break;
        }

        yield return gameplay.DoExternalTasks();
        if (IsTaskQueued)
            yield break;

        if (!gameplay.IsThereAnyPotentialTurns())
        {
            field.referee.OnNoMoves(gameplay);
            yield break;
        }

        events.onStartWaitingNextMove();
        Reactions.Get(field).Fill(Reaction.Type.Move);
        events.onMoveSuccess += OnMove;
        gameplay.SetState(LevelGameplay.State.WaitTurn, true);

        while (!HasMove && !IsTaskQueued)
        {
            // A swap under way ends by laying its chips into their cells, whatever outside code would have put there meanwhile.
            if (!gameplay.IsReadyForMove || gameplay.DoExternalTasks() is not { } external)
            {
                yield return null;
                continue;
            }

            gameplay.SetState(LevelGameplay.State.WaitTurn, false);
            yield return external;
            gameplay.SetState(LevelGameplay.State.WaitTurn, true);
        }

        gameplay.SetState(LevelGameplay.State.WaitTurn, false);
        events.onMoveSuccess -= OnMove;
        if (!IsTaskQueued)
            gameplay.NewTask<MatchingTask>();
    }

    void OnMove() => HasMove = true;
}
