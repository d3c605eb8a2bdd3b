/*
 * Posts the collected fields to the app resource address and passes the parsed answer to a
 * callback. An answer counts as usable only if it parses as JSON and lists at least one asset
 * bundle. Otherwise a notice is shown and the same request is built again after RetrySeconds.
 * Fields and callback have to be set before the command is executed.
 */
using Newtonsoft.Json;
using static Vexo.App.AppDesignDataObjects;

namespace Vexo.App;

/// <summary>
/// Requests the game's settings (<see cref="AppDesign"/>) again and again until a usable answer arrives or a new login begins.
/// </summary>
public sealed class GetAppResourcesCommand : BasicCommand
{
    const float RetrySeconds = 3;

    readonly List<ExternalHttpCommand.Field> _requestedFields = [];
    /// <summary>
    /// Taken when the command is created, so a login that follows ends this session and with it the
    /// retries.
    /// </summary>
    readonly LoginSession _session = LoginSession.Current;
    Action<AppDesign>? _updatedAppDesignCallback;

    public GetAppResourcesCommand WithRequestField(string fieldName, string value) =>
        this.With(() => _requestedFields.Add(new ExternalHttpCommand.Field(fieldName, value)));

    public GetAppResourcesCommand WithUpdatedAppDesignCallback(Action<AppDesign> callback) =>
        this.With(() => _updatedAppDesignCallback = callback);

    protected override void InternalExecute()
    {
        // Each attempt needs a request of its own, filled again from the kept fields.
        var request = new ExternalHttpCommand()
            .WithURL(GameManager.GetAppResourceURL())
            .WithMethodType(HttpMethod.Post)
            .WithResponseCallback(OnResponse);
        foreach (var (fieldName, value) in _requestedFields)
            request.WithRequestField(fieldName, value);
        request.WithFailedResponseCallback(RetryLater).Execute();
    }

    void OnResponse(HttpResponse response)
    {
        // An answer that comes after the session's end is dropped, with neither callback nor
        // retry.
        if (_session.IsOver)
            return;

        AppDesign design;
        try
        {
            design = Json.Read<AppDesign>(response.Text);
        }
        catch (JsonException exception)
        {
            Refuse(exception.Message);
            return;
        }

        // A missing bundle record, a missing list and an empty list are all refused. The server's
        // own error text is logged if there is one.
        if (design.managerAssetsBundle?.assetBundleDataList is not { Count: > 0 })
            Refuse(design.error ?? "it lists no bundles");
        else
            _updatedAppDesignCallback?.Invoke(design);
    }

    void Refuse(string reason)
    {
        VexoLog.LogError($"GetAppResourcesCommand: The answer is no design record -> {reason}");
        RetryLater();
    }

    // The game can't start without its settings, so the player is told why the loading screen stands still.
    void RetryLater()
    {
        // Failed requests come here directly, without passing the check in OnResponse.
        if (_session.IsOver)
            return;

        HttpProvider.Show(ConnectionNotice.ConnectionLost);
        Jobs.After(RetrySeconds, _session.Guard(InternalExecute));
    }
}
