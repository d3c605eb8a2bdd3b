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

    public static void Begin()
    {
        if (_asking == LoginSession.Current || !GameManager.IsConnected())
            return;

        _asking = LoginSession.Current;
        Ask(_asking);
    }

    static void Ask(LoginSession session) => HttpProvider
        .PostData<LocationData>(HttpAPICommands.GET_VILLAGE_DATA, null, canBeSendTwice: true)
        .disableRetry()
        .DisableNetworkPopup()
        .OnResultReceived((answer, _) =>
        {
            if (session.IsOver)
                return;

            if (answer == null)
            {
                Jobs.After(SecondsBetweenTries, session.Guard(() => Ask(session)));
                return;
            }

            _asking = null;
            if (answer.winnings != null)
                DataLayer.Instance.UpdateWinnings(answer.winnings);
            VexoEventSystem.AppEvents.ServerReachedAgainEvent.Invoke();
        })
        .Send();
}
