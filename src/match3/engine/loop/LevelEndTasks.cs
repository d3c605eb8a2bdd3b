/*
 * Ends a level as won or lost: each task sets its state flag first, so that listeners to the
 * events raised next already see the result. Winning then queues a WaitTask, while losing queues
 * nothing.
 */
using System.Collections;
using ZMatchThree.Meta;

namespace ZMatchThree.Core;

public sealed class LevelCompleteTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        if (gameplay.IsLevelComplete())
            yield break;

        Integration.Get<LifeSystem>()?.UnlockLife();
        gameplay.SetState(LevelGameplay.State.LevelComplete, true);
        events.onLevelComplete();
        events.onLevelEnd();
        gameplay.NextTask<WaitTask>();
    }
}

public sealed class LevelFailedTask : LevelGameplay.InternalTask
{
    public override IEnumerator Logic()
    {
        // A level already won can't be failed afterwards, and a repeated failure raises no second
        // round of events.
        if (gameplay.IsLevelFailed() || gameplay.IsLevelComplete())
            yield break;

        gameplay.SetState(LevelGameplay.State.LevelFailed, true);
        events.onLevelFailed();
        events.onLevelEnd();
        gameplay.lcAnimator.PlaySound("Failed");
    }
}
