namespace Vexo.App;

/// <summary>
/// Sends a request. If a relogin comes before the answer, the answer is ignored, because the new login has brought newer data, perhaps that
/// of another player.
/// </summary>
/// <param name="sender">The name that the log shows if the request fails.</param>
public class SessionCommand<TAnswer>(
    string sender, string path, ConvertableObject? request = null, HttpRequestType type = HttpRequestType.Regular)
    : HttpCommand where TAnswer : ConvertableObject
{
    readonly LoginSession _session = LoginSession.Current;
    Action<TAnswer>? _onResponseCallback;

    protected override string Sender => sender;

    public SessionCommand<TAnswer> WithResponseCallback(Action<TAnswer>? callback) => this.With(() => _onResponseCallback = callback);

    protected override void InternalExecute() => Post<TAnswer>(path, request, type, canBeSendTwice: true, onAccepted: answer =>
    {
        if (!_session.IsOver)
            OnResponse(answer);
    });

    protected virtual void OnResponse(TAnswer answer) => _onResponseCallback?.Invoke(answer);

    protected override void HandleFailedResponse()
    {
        if (!_session.IsOver)
            base.HandleFailedResponse();
    }
}
