using Vexo.App;

namespace Vexo.Play;

// Prizes and popups that open by themselves wait here until they wouldn't interrupt the player.
public sealed partial class MatchManager
{
    readonly Queue<Action> _waitingForPlayer = [];
    readonly Queue<Action> _waitingForBoard = [];

    bool IsPlayerFree => _isLoaderGone && IsWithoutPopup && (_isLocationShown || IsAtRest);

    /// <summary>
    /// Runs the action as soon as no popup or raid is open or loading, and the board is at rest or covered by the village. A relogin drops
    /// the action.
    /// </summary>
    public void WhenPlayerIsFree(Action show) => _waitingForPlayer.Enqueue(LoginSession.Current.Guard(show));

    /// <summary>
    /// Like <see cref="WhenPlayerIsFree"/>, but also waits until the village and the menu are closed. Use it for what the player should see
    /// on the board.
    /// </summary>
    public void WhenBoardIsFree(Action show) => _waitingForBoard.Enqueue(LoginSession.Current.Guard(show));

    // The queues are checked in every frame, because in automatic play the board rests for only one frame between two moves.
    protected override void OnLateUpdate()
    {
        while (IsPlayerFree && (_waitingForPlayer.TryDequeue(out var show) || (IsInFront && _waitingForBoard.TryDequeue(out show))))
            Guarded.Each(show);
    }
}
