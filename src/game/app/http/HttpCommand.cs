using Vexo.UI;

namespace Vexo.App;

public class HttpCommand : BasicCommand
{
    protected Action? _onFailedResponseCallback;

    /// <summary>The code with which the server has refused the request. Null if there was no refusal.</summary>
    public RefusalCode? Refusal { get; private set; }

    /// <summary>What the log says before the reason of a failure. By default it names the request's path.</summary>
    public virtual string? FailureText { get; init; }

    /// <summary>Replaces <see cref="FailureText"/> in the log if the server has refused the request.</summary>
    public virtual string? RefusalText { get; init; }

    /// <summary>The log message for an empty answer. By default an empty answer is not logged.</summary>
    public virtual string? EmptyText { get; init; }

    /// <summary>
    /// Whether the player is told about a refusal. Set it if the request follows a tap that would otherwise seem to do nothing.
    /// </summary>
    public virtual bool TellsRefusal { get; init; }

    /// <summary>Whether the player waits for the answer. If not, they are never told about connection problems of this request.</summary>
    public virtual bool IsAwaited { get; init; } = true;

    protected virtual string Sender => GetType().Name;

    protected virtual bool Retries => true;

    public HttpCommand WithFailedResponseCallback(Action? action) => this.With(() => _onFailedResponseCallback = action);

    protected override void InternalExecute() { }

    protected virtual void HandleFailedResponse()
    {
        if (TellsRefusal && Refusal != null)
            InGameMessagesService.Instance.ShowRefusal();
        _onFailedResponseCallback?.Invoke();
        ResetCommand();
    }

    /// <summary>
    /// Sends a request. If it fails or is refused, the reason is logged and <see cref="HandleFailedResponse"/> is called.
    /// </summary>
    protected void Post<T>(
        string path, ConvertableObject? data, HttpRequestType requestType, Action<T> onAccepted, bool canBeSendTwice = false)
        where T : ConvertableObject
    {
        var request = HttpProvider.PostData<T>(path, data, requestType, canBeSendTwice).OnResultReceived(OnResult);
        if (!Retries)
            request.disableRetry();
        if (!IsAwaited)
            request.DisableNetworkPopup();
        request.Send();

        void OnResult(T? answer, HttpAPIError? error)
        {
            if (answer is { error: null or "" })
            {
                onAccepted(answer);
                return;
            }

            // The game handles every refusal that has its own RefusalCode, so such a refusal is logged as a message, not as an error.
            Refusal = answer?.Refusal;
            var level = Refusal is null or RefusalCode.Other ? VexoLog.LogLevel.Error : VexoLog.LogLevel.Message;
            var text = (error == null ? RefusalText : null) ?? FailureText ?? $"Error '{path}', ex -> ";
            if ((error?.ToString() ?? answer?.error) is { } reason)
                VexoLog.Log(level, $"{Sender}: {text}{reason}", null);
            else if (EmptyText != null)
                VexoLog.LogError($"{Sender}: {EmptyText}");
            HandleFailedResponse();
            if (error is { isHttpAPIError: false })
                CatchUp.Begin();
        }
    }
}
