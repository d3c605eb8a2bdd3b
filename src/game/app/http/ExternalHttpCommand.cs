namespace Vexo.App;

/// <summary>Sends one request to any address, not only to the game server, and never repeats it.</summary>
public sealed class ExternalHttpCommand : HttpCommand
{
    const string _commandName = "<color=#e94855><b>ExternalHttpCommand</b></color>";

    readonly List<Field> _requestedFields = [];
    string _url = "";
    bool _disableCache;
    HttpMethod _methodType = HttpMethod.Get;
    Action<HttpResponse>? _responseCallback;

    public sealed record Field(string fieldName, string value);

    public ExternalHttpCommand WithURL(string? url)
    {
        if (string.IsNullOrEmpty(url))
            VexoLog.LogError($"{_commandName}: Can't send an HTTP request with missing URL!");
        else
            _url = url;
        return this;
    }

    public ExternalHttpCommand WithDisableCache(bool disableCache) => this.With(() => _disableCache = disableCache);

    public ExternalHttpCommand WithMethodType(HttpMethod method) => this.With(() => _methodType = method);

    public ExternalHttpCommand WithResponseCallback(Action<HttpResponse>? callback) => this.With(() => _responseCallback = callback);

    public ExternalHttpCommand WithRequestField(string fieldName, string value) =>
        this.With(() => _requestedFields.Add(new Field(fieldName, value)));

    protected override void InternalExecute() => Run().Forget();

    async Task Run()
    {
        if (await Request() is not { } response)
        {
            HandleFailedResponse();
            return;
        }

        HttpProvider.LogResponse(_commandName, _url, response);
        _responseCallback?.Invoke(response);
    }

    async Task<HttpResponse?> Request()
    {
        if (_url.Length == 0)
        {
            VexoLog.LogError($"{_commandName}: Can't start command without providing a valid URL!");
            return null;
        }

        try
        {
            var request = new HttpRequest(_url) { Method = _methodType, NoCache = _disableCache };
            request.Form.AddRange(_requestedFields.Select(field => KeyValuePair.Create(field.fieldName, field.value)));
            var response = await Http.Send(request);
            if (response is not { Body.Length: > 0 })
                VexoLog.LogError($"{_commandName}: Failed to get response for the URL of -> {_url}");
            else if (!response.IsSuccess)
                VexoLog.LogError($"{_commandName}: Network error {response.Status}!, Data -> {response.Text}");
            else
                return response;
        }
        catch (Exception exception)
        {
            VexoLog.LogException(
                $"{_commandName}: Request for downloading URL of -> {_url}\nended with an exception, ex -> {exception}", exception);
        }

        return null;
    }
}
