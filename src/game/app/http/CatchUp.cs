using Feature.Location;
using Vexo.Play;

namespace Vexo.App;

/// <summary>
/// If a request gets no answer, the game doesn't know what the server has changed. This class then asks for the player's totals until the
/// server answers, and raises ServerReachedAgainEvent, so that other displays ask for their own data.
/// </summary>
static class CatchUp
{
    const float ShortestPause = 5;

    // After so many seconds every request has been answered or has failed. If there was no failure for so long, the connection works, and
    // the pauses start short again.
    const float LongestPause = 40;

    static LoginSession? _asking;
    static float _pause = ShortestPause;
    static float _nextTry = -LongestPause;

    public static void Begin()
    {
        if (_asking == LoginSession.Current || !GameManager.IsConnected())
            return;

        // The listeners of ServerReachedAgainEvent send requests, which may fail and call Begin again. The pause until _nextTry keeps this
        // from repeating without end.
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

                // The connection works. But if some request goes on failing, the pause doubles each time.
                _pause = isRepeated ? Math.Min(2 * _pause, LongestPause) : ShortestPause;
                _nextTry = Time.UnscaledNow + _pause;
                VexoEventSystem.AppEvents.ServerReachedAgainEvent.Invoke();
                Settle(answer);
            })
            .Send();
    }

    // Waits until the board is at rest and in front, so that no move, raid or popup is interrupted. While the village is open, it asks for
    // the totals itself.
    static void Settle(LocationData answer) => MatchManager.Instance.WhenBoardIsFree(() =>
    {
        if (answer.NeedsLogin)
            GameManager.Instance.InvokeRelogin();
        else
            DataLayer.Instance.UpdateTotals(answer);
    });
}
