using Feature.Location;
using Vexo.Play;

namespace Vexo.App;

/// <summary>
/// If a request gets no answer, the game doesn't know what the server has changed. This class then requests the player's coins, moves and
/// other totals until the server answers. ServerReachedAgainEvent tells the features to request their own data again.
/// </summary>
static class CatchUp
{
    const float ShortestPause = 5;

    // The longest pause between two calls of Ask. If Ask isn't called for this long after a pause, the next pause is as short as
    // ShortestPause.
    const float LongestPause = 40;

    static LoginSession? _asking;
    static float _pause = ShortestPause;
    static float _nextTry = -LongestPause;

    public static void Begin()
    {
        if (_asking == LoginSession.Current || !GameManager.IsConnected())
            return;

        // The pause until _nextTry prevents a quick endless loop: the listeners of ServerReachedAgainEvent send requests, and each request
        // that fails may call Begin again.
        _asking = LoginSession.Current;
        Jobs.After(_nextTry - Time.UnscaledNow, _asking.Guard(Ask));
    }

    static void Ask()
    {
        var session = LoginSession.Current;
        var isRepeated = Time.UnscaledNow < _nextTry + LongestPause;
        _nextTry = Time.UnscaledNow + ShortestPause;
        HttpProvider.PostData<LocationData>(HttpAPICommands.GET_VILLAGE_DATA, null, canBeSendTwice: true)
            .disableRetry()
            .DisableNetworkPopup()
            .OnResultReceived((answer, _) =>
            {
                if (session.IsOver)
                    return;

                _asking = null;
                if (answer == null)
                {
                    Begin();
                    return;
                }

                // If one request keeps failing while the server answers others, this code runs again and again. So the pauses get longer.
                _pause = isRepeated ? Math.Min(2 * _pause, LongestPause) : ShortestPause;
                _nextTry = Time.UnscaledNow + _pause;
                VexoEventSystem.AppEvents.ServerReachedAgainEvent.Invoke();
                Settle(answer);
            })
            .Send();
    }

    // Waits for the board to be free, so that no move, raid or popup is interrupted.
    static void Settle(LocationData answer) => MatchManager.Instance.WhenBoardIsFree(() =>
    {
        if (answer.NeedsLogin)
            GameManager.Instance.InvokeRelogin();
        else
            DataLayer.Instance.UpdateTotals(answer);
    });
}
