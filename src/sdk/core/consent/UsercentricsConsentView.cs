/*
 * Links the consent platform's popups to the SDK's consent views. UsercentricsConsentView finds a
 * subclass of UsercentricsNativeProxyWrapper by reflection and gives it a callback.
 * ResponseReceived and ResponseFailed help that subclass to turn the platform's answer into the
 * ConsentViewResult for the callback, which completes the task the caller awaits.
 */
namespace Pelagon.Privacy;

public enum UsercentricsPopupLayout { Default, Sheet, BottomPopup, CenterPopup, Fullscreen }

public enum UsercentricsLoggerLevel { None, Error, Warning, Debug }

public sealed class UsercentricsConfigNode : ConfigNode
{
    public const string ConfigKey = "usercentrics";

    public string? settingsId;
    public string? ruleSetId;
    public UsercentricsPopupLayout popupLayout;
    public bool shouldPauseEngine = true;
    public UsercentricsLoggerLevel loggerLevel;

    /// <summary>Whether the player is asked even if they have already answered.</summary>
    public bool forcePopupDisplay;

    public override string Key => ConfigKey;
}

/// <summary>The consent platform's answer, which arrives as JSON.</summary>
public sealed class UsercentricsConsentResult
{
    public List<UsercentricsConsent> consents = [];
    public bool shouldCollectConsent;
}

public sealed class UsercentricsConsent
{
    public string templateId = "";
    public bool status;
}

/// <summary>
/// Base class for the link to the consent platform. The two abstract methods must call the callback, even if they showed nothing.
/// </summary>
public abstract class UsercentricsNativeProxyWrapper
{
    public abstract void ShowFirstLayerIfNeeded(Action<ConsentViewResult> callback);

    public abstract void ShowSecondLayer(Action<ConsentViewResult> callback);

    /// <summary>
    /// The templateId becomes the service identifier under which ConsentService stores the consent.
    /// An entry with templateId "abc" and status false becomes a Legal consent for "abc" that is
    /// Denied.
    /// </summary>
    protected ConsentViewResult ResponseReceived(string json)
    {
        Log.Info($"{GetType().Name}::OnResponseReceived");
        Log.Info(json);
        var answer = Json.DeserializeFromString<UsercentricsConsentResult>(json)!;
        Log.Info($"shouldCollectConsent: {answer.shouldCollectConsent} count: {answer.consents.Count}");
        return new ConsentViewResult(answer.consents.ConvertAll(consent =>
            new Consent(ConsentType.Legal, consent.templateId, consent.status ? ConsentStatus.Granted : ConsentStatus.Denied)));
    }

    /// <summary>
    /// The message must not be empty, because ConsentService takes a result with an empty Error for
    /// a success.
    /// </summary>
    protected ConsentViewResult ResponseFailed(string errorMessage)
    {
        Log.Error($"{GetType().Name}::OnResponseFailed Error message: {errorMessage}");
        return new ConsentViewResult(errorMessage);
    }
}

/// <summary>Asks for the legal consent through the consent platform.</summary>
public sealed class UsercentricsConsentView : IConsentView
{
    bool _isBusy;

    public ConsentType SupportedConsentTypes => ConsentType.Legal;

    /// <summary>
    /// Created on first use from the first subclass found, so at least one must exist or the index
    /// throws.
    /// </summary>
    UsercentricsNativeProxyWrapper NativeProxy => field ??= (UsercentricsNativeProxyWrapper)ReflectionUtility.CreateInstance(
        ReflectionUtility.GetInheritingTypes(typeof(UsercentricsNativeProxyWrapper))[0])!;

    public Task<ConsentViewResult> Show() => Ask("Show", "consent view", NativeProxy.ShowFirstLayerIfNeeded);

    public Task<ConsentViewResult> ShowLegalConsentManagement() =>
        Ask("ShowConsentManagement", "consent management view", NativeProxy.ShowSecondLayer);

    Task<ConsentViewResult> Ask(string operation, string view, Action<Action<ConsentViewResult>> show)
    {
        Log.Info($"{nameof(UsercentricsConsentView)}::{operation}");
        if (_isBusy)
        {
            // The refused call gets an empty result without an Error, so its caller sees no
            // answers rather than a failure.
            Log.Error($"UsercentricsConsentView is unable to show {view}, this instance is already busy showing another view.");
            return Task.FromResult(new ConsentViewResult([]));
        }
        var answer = new TaskCompletionSource<ConsentViewResult>();
        // Set before the call, because the callback may run within it; set afterwards, the flag
        // would stay true for good.
        _isBusy = true;
        // The callback must be called exactly once: without it the task never completes, and a
        // second call makes SetResult throw.
        show(result =>
        {
            // Cleared before SetResult, which may run the awaiting code at once, and that code may
            // use this view again.
            _isBusy = false;
            answer.SetResult(result);
        });
        return answer.Task;
    }
}
