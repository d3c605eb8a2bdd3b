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
    readonly int _session = VexoEventSystem.AppEvents.Session;
    Action<TAnswer>? _onResponseCallback;

    protected override string Sender => sender;

    bool IsCurrent => _session == VexoEventSystem.AppEvents.Session;

    public SessionCommand<TAnswer> WithResponseCallback(Action<TAnswer>? callback)
    {
        _onResponseCallback = callback;
        return this;
    }

    protected override void InternalExecute() => Post<TAnswer>(path, request, type, canBeSendTwice: true, onAccepted: answer =>
    {
        if (IsCurrent)
            OnResponse(answer);
    });

    protected virtual void OnResponse(TAnswer answer) => _onResponseCallback?.Invoke(answer);

    protected override void HandleFailedResponse()
    {
        if (IsCurrent)
            base.HandleFailedResponse();
    }
}
