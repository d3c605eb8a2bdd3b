/*
 * Fetches the platform's advertising id with its consent status, and offers that status as a
 * consent view. GetAdvertisingIdInfoAsync starts the subclass's FetchAdvertisingIdInfo, which has
 * to lead to a call of OnAdvertisingIdInfoReceived; that call updates the cached status, tells
 * listeners and completes the task. AdvertisingIdentifierConsentView awaits the same task and
 * wraps its status in a Consent.
 */
namespace Pelagon.Privacy;

public sealed record AdvertisingIdInfo(bool IsSupported, string Id, ConsentStatus ConsentStatus, string? ErrorMessage = null);

[ServiceIdentifyingType]
public interface IAdvertisingIdService : ICoreService
{
    event Action<ConsentStatus>? ConsentStatusChanged;

    /// <summary>Asks the platform for the advertising id. Calls during a running request get the result of that request.</summary>
    Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync();
    ConsentStatus GetCachedConsentStatus();
}

public abstract class AdvertisingIdService : CoreService, IAdvertisingIdService
{
    /// <summary>
    /// Set only while a request is running; this is how further calls find the task to share.
    /// </summary>
    TaskCompletionSource<AdvertisingIdInfo>? _pending;
    AdvertisingIdInfo? _cachedAdvertisingIdInfo;

    public event Action<ConsentStatus>? ConsentStatusChanged;

    public Task<AdvertisingIdInfo> GetAdvertisingIdInfoAsync()
    {
        Log.Info($"{GetType().Name}::GetAdvertisingIdInfo");
        if (_pending is { } request)
            return request.Task;
        // Must be set before the fetch, because a subclass may answer within that call. The answer
        // then finds the request, and the local variable still holds the completed task.
        _pending = request = new();
        Log.Info($"{GetType().Name}::FetchAdvertisingIdInfo");
        FetchAdvertisingIdInfo();
        return request.Task;
    }

    /// <summary>
    /// Doesn't start a request, so the status is Unknown until a first answer has arrived.
    /// </summary>
    public ConsentStatus GetCachedConsentStatus() => _cachedAdvertisingIdInfo?.ConsentStatus ?? ConsentStatus.Unknown;

    protected override void Initialize() { }

    protected override void Deinitialize() { }

    protected abstract void FetchAdvertisingIdInfo();

    /// <summary>
    /// Empties _pending before listeners run, so a listener that asks again starts a new fetch. The
    /// first answer counts as a change whatever its status, because the missing cache entry
    /// compares as null. Listeners are told before the waiting callers get their result.
    /// </summary>
    protected void OnAdvertisingIdInfoReceived(AdvertisingIdInfo info)
    {
        Log.Info($"{GetType().Name}::OnAdvertisingIdInfoReceived AdvertisingIdInfo.ConsentStatus: {info.ConsentStatus} "
            + $"AdvertisingIdInfo.Id: {info.Id}");
        (var request, _pending) = (_pending, null);
        if (_cachedAdvertisingIdInfo?.ConsentStatus != info.ConsentStatus)
        {
            _cachedAdvertisingIdInfo = info;
            Guarded.Each(ConsentStatusChanged, info.ConsentStatus);
        }
        request?.SetResult(info);
    }
}

/// <summary>Takes the consent from the platform's own advertising id setting, without showing anything.</summary>
public sealed class AdvertisingIdentifierConsentView : IConsentView
{
    public ConsentType SupportedConsentTypes => ConsentType.AdvertisingIdentifier;

    public async Task<ConsentViewResult> Show() => Core.GetService<IAdvertisingIdService>() is { } service
        ? new ConsentViewResult([new Consent(SupportedConsentTypes, (await service.GetAdvertisingIdInfoAsync()).ConsentStatus)])
        : new ConsentViewResult("There is no advertising id service.");

    public Task<ConsentViewResult> ShowLegalConsentManagement() => throw new NotImplementedException();
}

/// <summary>Settings for a developer's editor. The app itself doesn't read them.</summary>
public sealed class AdvertisingIdConfigNode : ConfigNode
{
    public bool maskAdvertisingIdConsentValueWhenNotRequired = true;
    public ConsentStatus editorAdvertisingIdConsentStatus = ConsentStatus.Granted;
    public string editorAdvertisingId = Guid.NewGuid().ToString();

    public override string Key => "advertising_id";
}
