using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Runs the garbage collector while the board waits for a move, so that it doesn't have to run during the next cascade.</summary>
public sealed class CollectAtRest : Component, IOnSetBodyHandler
{
    // In the first frames after a cascade the game is still busy, because it may show praise for the move.
    const int BusyFrames = 4;

    MatchThreeGameplay? gameplay;
    long _restedFrames;

    public void OnSetBody(GameEntity entity) => gameplay = entity as MatchThreeGameplay;

    protected override void OnUpdate()
    {
        _restedFrames = gameplay is { IsReadyForMove: true } ? _restedFrames + 1 : 0;
        if (_restedFrames > BusyFrames)
            Garbage.CollectIfDue();
    }
}
