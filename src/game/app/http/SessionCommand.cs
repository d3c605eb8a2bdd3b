namespace Vexo.App;

/// <summary>
/// One request, of which several may be under way on one path. Neither its answer nor its failure outlives the login: the next one
/// brings its own totals, perhaps another player's.
/// </summary>
/// <param name="sender">Who is named in the log if it fails.</param>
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
