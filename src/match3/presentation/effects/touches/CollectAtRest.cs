using ZMatchThree.Core;

namespace Zentro.Effects;

/// <summary>Has the garbage collected while the board waits for a move, so that the next cascade starts with room to spare.</summary>
public sealed class CollectAtRest : Component, IOnSetBodyHandler
{
    // The first frames of a rest have the praise to show.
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
