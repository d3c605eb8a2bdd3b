using System.Diagnostics.CodeAnalysis;

namespace ZMatchThree.Core;

/// <summary>The events of one field. Each begins with an empty listener, so that it can be raised without a check for null.</summary>
public sealed class LevelEvents
{
    [AllowNull] public Action<HitContext> onHit = delegate { };
    [AllowNull] public Action<SlotContent> onSlotContentDestroyed = delegate { };
    [AllowNull] public Action onSomeContentDestroyed = delegate { };
    [AllowNull] public Action<SlotContent, HitContext?> onStartDestroying = delegate { };
    [AllowNull] public Action<Chip> onGenerate = delegate { };
    [AllowNull] public Action<LevelGameplay.State> onGameplayChangedState = delegate { };
    [AllowNull] public Action onLevelStart = delegate { };
    [AllowNull] public Action onLevelComplete = delegate { };
    [AllowNull] public Action onLevelFailed = delegate { };
    [AllowNull] public Action onLevelEnd = delegate { };
    [AllowNull] public Action onLevelCreated = delegate { };
    [AllowNull] public Action onShuffleIsNotPossible = delegate { };
    [AllowNull] public Action onNoPossiblMoves = delegate { };
    [AllowNull] public Action<LevelGameplay.Task> onStartTask = delegate { };
    [AllowNull] public Action onMoveSuccess = delegate { };
    [AllowNull] public Action onStartWaitingNextMove = delegate { };
    [AllowNull] public Action onAllGoalsAreReached = delegate { };
    [AllowNull] public Action<MatchThreeGameplay.Solution> onMatchSolution = delegate { };
    [AllowNull] public Action<Vector3, long> onCoinsShown = delegate { };
}

/// <summary>The events of one run of a level script, which may build several fields.</summary>
public sealed class LevelScriptEvents
{
    [AllowNull] public Action<int> onAddScore = delegate { };
    [AllowNull] public Action onReachedTheStar = delegate { };
    [AllowNull] public Action onPlayerAttention = delegate { };
    [AllowNull] public Action<Booster> onRedeemBooseter = delegate { };
}
