using Feature.Location;

namespace Vexo.App;

/// <summary>
/// An answer that was lost may have changed anything. This asks for the totals until the server gives them, and then lets those know who
/// show more than that.
/// </summary>
static class CatchUp
{
    const float SecondsBetweenTries = 5;

    static LoginSession? _asking;
    static float _nextTry;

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
        _nextTry = Time.UnscaledNow + SecondsBetweenTries;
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

                if (answer.winnings != null)
                    DataLayer.Instance.UpdateWinnings(answer.winnings);
                VexoEventSystem.AppEvents.ServerReachedAgainEvent.Invoke();
            })
            .Send();
    }
}
