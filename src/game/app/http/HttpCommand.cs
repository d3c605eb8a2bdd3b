using Vexo.UI;

namespace Vexo.App;

/// <summary>The base of the commands that talk to a server.</summary>
public class HttpCommand : BasicCommand
{
    protected Action? _onFailedResponseCallback;

    /// <summary>Null unless the server has answered and said no.</summary>
    public RefusalCode? Refusal { get; private set; }

    /// <summary>What the log says between the sender and the reason. Without it, the path is named.</summary>
    public virtual string? FailureText { get; init; }

    /// <summary>Takes the place of <see cref="FailureText"/> where the server has answered with a refusal.</summary>
    public virtual string? RefusalText { get; init; }

    /// <summary>What the log says of an answer without a record. Without it, nothing.</summary>
    public virtual string? EmptyText { get; init; }

    /// <summary>Whether the player hears of a refusal: for a press that nothing else answers.</summary>
    public virtual bool TellsRefusal { get; init; }

    /// <summary>False for what goes on behind the player's back: he hears nothing of its trouble, however often it is repeated.</summary>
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

    /// <summary>Posts the record. Anything but an accepted answer is logged and ends in <see cref="HandleFailedResponse"/>.</summary>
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

            // A refusal with a number of its own is no error: the game knows how to go on.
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
