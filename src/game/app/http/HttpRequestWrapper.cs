/*
 * Carries one request from its settings to its callbacks. The option methods change the
 * HttpExchange that does the sending and return the wrapper, so that calls can be chained. The
 * exchange hands its response to End, which releases the path and then picks SetResult, SetError
 * or SetNetworkError. These store the outcome and run the callbacks that were registered before.
 */
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>One prepared request to the game server. Register the callbacks, then call <see cref="Send"/>.</summary>
public sealed class HttpRequestWrapper<T> where T : ConvertableObject
{
    const string OK_STATUS = "OK";

    public delegate void OnResultCallback(T? result, HttpAPIError? error);
    public delegate void OnSuccessCallback(T? result);
    public delegate void OnErrorCallback(HttpAPIError? error);
    public delegate void OnNetworkErrorCallback(HttpAPIError error);

    readonly HttpExchange _exchange;
    OnResultCallback? onResultEvent;
    OnSuccessCallback? onSuccessEvent;
    OnErrorCallback? onErrorEvent;
    OnNetworkErrorCallback? onNetworkErrorEvent;

    internal HttpRequestWrapper(string uri, string apiCommand, ConvertableObject? data, HttpRequestType requestType)
    {
        // The exchange must exist before AddRawData runs, which reads its type and writes the data
        // into it.
        _exchange = new HttpExchange(uri, apiCommand, requestType, End);
        AddRawData(data);
    }

    /// <summary>
    /// Stays null after a success without a JSON body, so null alone doesn't mean failure. A
    /// refusal by the server is a result too, with its own error text filled in.
    /// </summary>
    public T? result { get; private set; }
    public HttpAPIError? error { get; private set; }

    public HttpRequestWrapper<T> EnableETagCaching() => this.With(() => _exchange.DisableCache = false);

    public HttpRequestWrapper<T> DisableETagCaching() => this.With(() => _exchange.DisableCache = true);

    public HttpRequestWrapper<T> enableRetry() => this.With(() => _exchange.Retry = true);

    public HttpRequestWrapper<T> disableRetry() => this.With(() => _exchange.Retry = false);

    public HttpRequestWrapper<T> EnableNetworkPopup() => this.With(() => _exchange.DisablePopup = false);

    public HttpRequestWrapper<T> DisableNetworkPopup() => this.With(() => _exchange.DisablePopup = true);

    /// <summary>
    /// If the player has been told about a lost connection since <paramref name="moment"/>, they are not told when this request fails. The
    /// default is the moment at which the request was made.
    /// </summary>
    public HttpRequestWrapper<T> AwaitedSince(float moment) => this.With(() => _exchange.AwaitedSince = moment);

    /// <summary>
    /// False registers this wrapper under its path unless another one is already there. True
    /// removes the entry only if it is this wrapper, so another request's entry stays.
    /// </summary>
    public HttpRequestWrapper<T> CanBeSendTwice(bool flag) =>
        this.With(() => HttpProvider.BlockRepeatedRequest(_exchange.Path, this, flag));

    /// <summary>
    /// Null becomes an empty request, because SetResult later reads tse from the exchange's data.
    /// </summary>
    public HttpRequestWrapper<T> AddRawData(ConvertableObject? data) =>
        this.With(() => _exchange.Data = (data ?? new EmptyRequest()).SetTSE(_exchange.Type));

    /// <summary>
    /// The callback runs when the request has ended, but not after the status Unauthorized. If it throws while it handles a result, it runs
    /// again with neither result nor error, so that whatever waits for the answer can go on.
    /// </summary>
    public HttpRequestWrapper<T> OnResultReceived(OnResultCallback callback)
    {
        // A result that is already there is passed on at once. Otherwise the callback is taken out
        // before it is added, so one that is registered twice runs only once.
        if (result != null)
            callback(result, error);
        else
            onResultEvent = onResultEvent - callback + callback;
        return this;
    }

    public HttpRequestWrapper<T> onSuccess(OnSuccessCallback callback)
    {
        if (result != null)
            callback(result);
        else
            onSuccessEvent = onSuccessEvent - callback + callback;
        return this;
    }

    public HttpRequestWrapper<T> onError(OnErrorCallback callback)
    {
        if (error != null)
            callback(error);
        else
            onErrorEvent = onErrorEvent - callback + callback;
        return this;
    }

    public HttpRequestWrapper<T> onNetworkError(OnNetworkErrorCallback callback)
    {
        if (error != null)
            callback(error);
        else
            onNetworkErrorEvent = onNetworkErrorEvent - callback + callback;
        return this;
    }

    public void Send() => _exchange.Start();

    /// <summary>Gives up the request: it is not sent again, and no callback runs.</summary>
    public void Cancel()
    {
        // Releases the path, so that the next caller gets a new request instead of this cancelled
        // one.
        CanBeSendTwice(true);
        _exchange.Cancel();
    }

    /// <summary>
    /// A null response means that the host wasn't reached. An error status is cast to the code
    /// unchanged, so 500 becomes InternalServerError.
    /// </summary>
    void End(HttpResponse? response)
    {
        // Must come before the callbacks, so that one of them can already send a new request to
        // the same path.
        CanBeSendTwice(true);
        if (response == null)
            SetNetworkError(new HttpAPIError { code = NetworkErrorType.ErrorNotFound, msg = $"cant reach host, {_exchange.Uri}" });
        else if (response.IsSuccess)
        {
            // The callbacks run in here, so they have finished before the refusal UnknownSender
            // can start a relogin.
            SetResult(response);
            if (result?.Refusal == RefusalCode.UnknownSender && _exchange.IsAwaited && GameManager.IsConnected())
                GameManager.Instance.InvokeRelogin();
        }
        else if (response is { Status: not HttpExchange.Unauthorized and var status })
            SetError(new() { isHttpAPIError = true, code = (NetworkErrorType)status, msg = response.Reason, data = response.Text });
    }

    void SetResult(HttpResponse response)
    {
        var body = response.Text;
        try
        {
            // An empty body or a bare OK isn't parsed and still counts as success: the callbacks
            // get a null result and no error.
            result = body is "" or OK_STATUS ? null : Json.Read<T>(body);
            if (result is { error: not (null or "") })
                result.Refusal = Json.Read<RefusalAnswer>(body).code;
        }
        catch (Exception exception)
        {
            _exchange.LogFailure($"HttpRequestWrapper: Error parsing JSON! -> {exception}, JSON -> {body}", exception);
            _exchange.TellThatItFailed();
            SetError(new HttpAPIError { engineError = exception.Message });
            return;
        }

        result?.ServerResponseDate = response.Date;
        result?.tse = _exchange.Data.tse;
        try
        {
            onResultEvent?.Invoke(result, null);
            onSuccessEvent?.Invoke(result);
        }
        catch (Exception exception)
        {
            // SetError(null) then runs the result callbacks again and the error callbacks with
            // null, so both must accept a null error. An exception that they throw there is not
            // caught here.
            _exchange.LogFailure($"HttpRequestWrapper: http SetResult error -> {exception}", exception);
            SetError(null);
        }
    }

    /// <summary>
    /// Takes bad statuses, unreadable answers and failed callbacks. The network error callbacks
    /// don't run here.
    /// </summary>
    void SetError(HttpAPIError? failure)
    {
        error = failure;
        onResultEvent?.Invoke(null, failure);
        onErrorEvent?.Invoke(failure);
    }

    /// <summary>
    /// Runs the network error callbacks in place of the ordinary error callbacks. The result
    /// callbacks hear of both kinds.
    /// </summary>
    void SetNetworkError(HttpAPIError failure)
    {
        error = failure;
        onResultEvent?.Invoke(null, failure);
        onNetworkErrorEvent?.Invoke(failure);
    }
}
