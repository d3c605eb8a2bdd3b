using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Waits for the player's move. Outside code may change the board only during this task.</summary>
public sealed class WaitTask : LevelGameplay.InternalTask
{
    /// <summary>True once the player has made a move, which ends this task.</summary>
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
            // A swap ends by putting its two chips into their cells, where they would replace whatever outside code had put there. So
            // outside code must wait until the swap is over.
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
