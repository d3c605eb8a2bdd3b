using Feature.Location;
using Vexo.Play;

namespace Vexo.App;

/// <summary>
/// An answer that was lost may have changed anything. This asks for the totals until the server gives them, and then lets those know who
/// show more than that.
/// </summary>
static class CatchUp
{
    const float ShortestPause = 5;

    // Any request has given up by then. If none has failed for so long, all is well again.
    const float LongestPause = 40;

    static LoginSession? _asking;
    static float _pause = ShortestPause;
    static float _nextTry = -LongestPause;

    public static void Begin()
    {
        if (_asking == LoginSession.Current || !GameManager.IsConnected())
            return;

        // What is asked in its wake may fail in its turn.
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

                // The line is up. What fails all the same is asked for ever more rarely.
                _pause = isRepeated ? Math.Min(2 * _pause, LongestPause) : ShortestPause;
                _nextTry = Time.UnscaledNow + _pause;
                VexoEventSystem.AppEvents.ServerReachedAgainEvent.Invoke();
                Settle(answer);
            })
            .Send();
    }

    // A prize on show tells its gain by itself, and nobody is torn from a move, a raid or a popup. An open village has asked too.
    static void Settle(LocationData answer) => MatchManager.Instance.WhenBoardIsFree(() =>
    {
        if (answer.NeedsLogin)
            GameManager.Instance.InvokeRelogin();
        else
            DataLayer.Instance.UpdateTotals(answer);
    });
}
