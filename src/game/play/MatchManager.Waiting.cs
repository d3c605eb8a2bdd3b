using Vexo.App;

namespace Vexo.Play;

// What comes by itself, such as a prize or a popup on a push, waits here until it interrupts nothing.
public sealed partial class MatchManager
{
    readonly Queue<Action> _waitingForPlayer = [];
    readonly Queue<Action> _waitingForBoard = [];

    bool IsPlayerFree => _isLoaderGone && IsWithoutPopup && (_isLocationShown || IsAtRest);

    /// <summary>Runs the action once no gems fall and no popup or raid is open or about to open. A relogin before that drops it.</summary>
    public void WhenPlayerIsFree(Action show) => _waitingForPlayer.Enqueue(LoginSession.Current.Guard(show));

    /// <summary>The same for what is to be seen on the board: the village and the menu are closed by then too.</summary>
    public void WhenBoardIsFree(Action show) => _waitingForBoard.Enqueue(LoginSession.Current.Guard(show));

    // Looks in every frame, because automatic play lets the board rest for only one. Prizes come before news on the board.
    protected override void OnLateUpdate()
    {
        while (IsPlayerFree && (_waitingForPlayer.TryDequeue(out var show) || (IsInFront && _waitingForBoard.TryDequeue(out show))))
            Guarded.Each(show);
    }
}
