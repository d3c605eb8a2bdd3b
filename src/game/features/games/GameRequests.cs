using Vexo.App;

namespace Feature.Games;

static class GameRequests
{
    /// <summary>Sends the request and logs a failure behind one of the two texts. After a relogin its outcome is dropped.</summary>
    public static void Send<T>(
        this HttpRequestWrapper<T> request, string whenUnreached, string whenRefused, Action<T> onAccepted, Action? onFailed)
        where T : ConvertableObject
    {
        var session = VexoEventSystem.AppEvents.Session;
        request.OnResultReceived((answer, error) =>
        {
            if (session != VexoEventSystem.AppEvents.Session)
                return;

            if (answer is { error: null or "" })
            {
                onAccepted(answer);
                return;
            }

            VexoLog.LogError(answer == null ? whenUnreached + error : whenRefused + answer.error);
            onFailed?.Invoke();
        }).Send();
    }
}
