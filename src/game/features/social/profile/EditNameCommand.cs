/*
 * Changes the player's name on the server and, once accepted, in the local player data. The name
 * is trimmed and checked locally first, so a faulty one costs no request. Each run ends in one of
 * three ways: the success callback, the invalid-name callback with a text for the player, or
 * HandleFailedResponse for everything else.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.EditProfile;

public sealed class EditNameCommand(string updatedName) : HttpCommand
{
    /// <summary>
    /// Trimming once here makes the checked, sent and stored names identical. For example, "  Ann
    /// " becomes "Ann", which has 3 characters and is refused as too short.
    /// </summary>
    readonly string _updatedName = updatedName.Trim();
    Action<string>? _invalidNameErrorCallback;
    Action? _onUpdatedNameSuccessfullyCallback;

    /// <summary>
    /// Returns what is wrong with the name, as a text for the player, or null if it can be used. The caller must trim the name first.
    /// </summary>
    public static string? FaultOf(string name) => name.Length switch
    {
        0 => "This field is required",
        < 4 => "Name is too short (minimum is 4 characters)",
        > 16 => "Name is too long (maximum is 16 characters)",
        _ => IsContainsSpecialSymbols(name) ? "Please remove special symbols" : null,
    };

    /// <summary>
    /// Only ASCII letters, digits and spaces pass, so "Zoë" counts as having special symbols. Empty
    /// text gives false.
    /// </summary>
    public static bool IsContainsSpecialSymbols(string text) => !text.All(sign => char.IsAsciiLetterOrDigit(sign) || sign == ' ');

    public EditNameCommand WithInvalidNameErrorCallback(Action<string>? callback) => this.With(() => _invalidNameErrorCallback = callback);

    /// <summary>
    /// Callbacks add up here, whereas WithInvalidNameErrorCallback keeps only the last one.
    /// </summary>
    public EditNameCommand WithUpdatedNameSuccessfullyCallback(Action? callback) =>
        this.With(() => _onUpdatedNameSuccessfullyCallback += callback);

    protected override void InternalExecute()
    {
        if (FaultOf(_updatedName) is { } fault)
        {
            // A local fault is reported only through this callback; HandleFailedResponse isn't
            // called.
            _invalidNameErrorCallback?.Invoke(fault);
            return;
        }

        var player = GameManager.GetPlayerData()!;
        HttpProvider.PostData<EditNameResponse>(HttpAPICommands.RENAME, new EditNameRequest { fname = _updatedName }, canBeSendTwice: true)
            .OnResultReceived(OnResult)
            .Send();

        void OnResult(EditNameResponse? answer, HttpAPIError? error)
        {
            // Both conditions must hold: an answer that carries an error isn't a success even if
            // isSuccess is true.
            if (answer is { error: null, isSuccess: true })
            {
                player.name = _updatedName;
                _onUpdatedNameSuccessfullyCallback?.Invoke();
            }
            else if (answer is { Refusal: RefusalCode.InvalidName })
            {
                _invalidNameErrorCallback?.Invoke("Enter a valid name");
            }
            else
            {
                // The request's own error is preferred over the one in the answer; the second text
                // is used when neither exists.
                VexoLog.LogError((error?.ToString() ?? answer?.error) is { } reason
                    ? $"EditNameCommand: There is an error while trying to edit profile name, error -> {reason}"
                    : "EditNameCommand: We were unable to change the name");
                // The refusal message needs an answer from the server. Without one, only the log
                // and the failure handler run.
                if (answer != null)
                    InGameMessagesService.Instance.ShowRefusal();
                HandleFailedResponse();
            }
        }
    }
}

public sealed class EditNameRequest : ConvertableObject
{
    public string fname { get; set; } = "";
}

public sealed class EditNameResponse : ConvertableObject
{
    public bool isSuccess { get; set; }
    public int code { get; set; }
}
