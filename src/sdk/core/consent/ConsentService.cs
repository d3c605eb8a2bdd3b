/*
 * Turns the configured view classes into questions and passes the answers on. Initialize builds
 * _consentViewInfos, one entry per view class, and starts the automatic questions.
 * AskForConsentAsync shows the matching views one after another and hands the collected consents
 * to Apply, which stores them and raises the events; OpenConsentManagementAsync takes the legal
 * view's answer the same way. The status of the advertising id isn't looked up in _consents but
 * comes from IAdvertisingIdService.
 */
namespace Pelagon.Privacy;

/// <summary>
/// Asks the player for consent through the configured views, and reports the answers to
/// other services. The SDK's start doesn't wait for an answer.
/// </summary>
[RequiredServices]
public sealed class ConsentService : CoreService, IConsentService
{
    const string Asking = $"{nameof(ConsentService)} {nameof(AskForConsentAsync)}";

    static readonly ConsentType[] ConsentPriority = [ConsentType.Legal, ConsentType.AdvertisingIdentifier];

    /// <summary>
    /// Keyed by service identifier, so a later answer for a service replaces the earlier one.
    /// </summary>
    readonly OrderedDictionary<string, Consent> _consents = [];
    List<ConsentTypeViewConfiguration> _configurations = [];
    List<ConsentViewInfo> _consentViewInfos = [];
    /// <summary>
    /// The types of the views that were shown, whether or not they gave an answer.
    /// </summary>
    ConsentType _didAskForConsent;

    public event Action<ConsentType>? ConsentChanged;
    public event Action<ConsentType, string?, ConsentStatus>? ConsentStatusChanged;
    public event Action<string>? AskForConsentFailed;

    public IReadOnlyCollection<Consent> GetConsents(ConsentType consentType)
    {
        if (consentType == ConsentType.Legal)
            return [.. _consents.Values.Where(consent => consent.Type == consentType)];
        if (consentType != ConsentType.AdvertisingIdentifier)
        {
            Log.Warning("ConsentService GetConsents invalid 'consentType'. "
                + "GetConsents method does not support 'consentType' parameter in form of bitmask.");
            return [];
        }
        // An entry without a view class means that this consent isn't needed, which differs from
        // Unknown, the status before an answer.
        if (_configurations.Exists(entry => entry.consentType == consentType && string.IsNullOrEmpty(entry.consentViewTypeName)))
            return [new Consent(consentType, ConsentStatus.Unavailable)];
        return [new Consent(consentType, Core.GetService<IAdvertisingIdService>()?.GetCachedConsentStatus() ?? ConsentStatus.Unknown)];
    }

    /// <summary>
    /// A service without a stored consent gets the default Consent, whose status is Unknown, the
    /// enum's zero value.
    /// </summary>
    public ConsentStatus GetConsentStatus(string serviceId) => _consents.GetValueOrDefault(serviceId).Status;

    /// <summary>
    /// HasFlag is true for None, hence the extra test. A combined type needs all its parts: after
    /// Legal (1) alone, All (3) gives false.
    /// </summary>
    public bool DidAskForConsent(ConsentType consentType) => consentType != ConsentType.None && _didAskForConsent.HasFlag(consentType);

    public async Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType)
    {
        var supported = Union(_consentViewInfos.Select(info => info.ConsentType));
        // Unless all requested types have a view, no view is shown. With only Legal (1)
        // configured, a request for All (3) fails, and the log names 3 & ~1 = 2,
        // AdvertisingIdentifier.
        if (!supported.HasFlag(consentType))
        {
            Log.Error($"{Asking} unable to ask for consent of type '{consentType & ~supported}'. Supported consent types are "
                + $"'{supported}'. Configure consent views for missing types in '{nameof(ConsentConfigNode)}'.");
            return Failure("Unable to ask for consent. Unsupported consent type.");
        }
        var (collected, errors) = (new List<Consent>(), new Dictionary<ConsentType, string>());
        foreach (var info in _consentViewInfos.FindAll(info => (info.ConsentType & consentType) != 0))
        {
            Log.Info($"{Asking} for type {info.ConsentType} using view {info.ConsentViewType.Name}.");
            var view = info.CreateView();
            // The view has to support all types it is configured for. Otherwise the request ends
            // here, before Apply.
            if (!view.SupportedConsentTypes.HasFlag(info.ConsentType))
            {
                Log.Error($"{Asking} '{info.ConsentViewType.Name}' does not support consent types "
                    + $"'{consentType & ~view.SupportedConsentTypes}'. Asking for consent type '{consentType}' failed. "
                    + $"Fix configuration in '{nameof(ConsentConfigNode)}'.");
                return Failure("Configuration error. Invalid consent type for view.");
            }
            // Marked before the await, so DidAskForConsent is already true while the view is open.
            _didAskForConsent |= view.SupportedConsentTypes;
            // Awaiting inside the loop keeps a second view from opening before this one has
            // answered. An error is reported and noted under the view's types, and the loop goes
            // on to the next view.
            var result = await view.Show();
            Log.Info(() => $"{Asking} for type {info.ConsentType} using view {info.ConsentViewType.Name}. Result is {Describe(result)}");
            if (string.IsNullOrEmpty(result.Error))
                collected.AddRange(result.Consents);
            else
                Guarded.Each(AskForConsentFailed, errors[info.ConsentType] = result.Error);
        }
        // Runs once after the last view, so the answers that were given take effect even if
        // another view reported an error.
        Apply(collected);
        return errors.Count == 0
            ? new ConsentViewResult(collected)
            : new ConsentViewResult(collected, "Error while showing consents in at least one consent view.", errors);
    }

    public async Task<ConsentViewResult> OpenConsentManagementAsync()
    {
        if (_consentViewInfos.Find(info => info.ConsentType == ConsentType.Legal) is not { } legal)
            return new ConsentViewResult("Unable to open consent management: legal consent view is not configured.");
        var result = await legal.CreateView().ShowLegalConsentManagement();
        // After an error nothing is applied, and the stored consents stay as they were.
        if (!string.IsNullOrEmpty(result.Error))
            return result;
        Apply(result.Consents);

        // The consent for the advertising id may have changed too. It is a setting of the system, so this call reads it without asking the
        // player.
        if (DidAskForConsent(ConsentType.AdvertisingIdentifier))
            await AskForConsentAsync(ConsentType.AdvertisingIdentifier);
        return result;
    }

    protected override void Initialize()
    {
        if (!Core.Config.ContainsKey(ConsentConfigNode.ConfigKey))
        {
            Log.Error($"'{nameof(ConsentConfigNode)}' is not set up. This is required for {nameof(ConsentService)} to work.");
            return;
        }
        _configurations = Core.Config.GetConfigNode<ConsentConfigNode>(ConsentConfigNode.ConfigKey).consentTypeViewConfigurations ?? [];
        var served = _configurations.FindAll(entry => !string.IsNullOrEmpty(entry.consentViewTypeName));
        // Entries with the same view class are joined, so one class configured for types 1 and 2
        // is shown once for type 3. The group with a null key holds the classes that ViewTypeOf
        // rejected. Sorting uses the index in ConsentPriority: 0 for a view that includes Legal, 1
        // for the advertising id alone. A view with neither gets -1, which the cast to uint turns
        // into 4294967295, so it comes last.
        _consentViewInfos =
        [
            .. served.GroupBy(ViewTypeOf, entry => entry.consentType).Where(view => view.Key != null)
                .Select(view => new ConsentViewInfo(view.Key!, Union(view)))
                .OrderBy(info => (uint)Array.FindIndex(ConsentPriority, type => info.ConsentType.HasFlag(type))),
        ];
        Log.Info("ConsentService AskForConsentAutomatically");
        // All automatic types go into a single request, so their views can't overlap and their
        // answers are applied together.
        var automatic = Union(served.Where(entry => entry.askForConsentAutomatically).Select(entry => entry.consentType));
        if (automatic != ConsentType.None)
            AskForConsentAsync(automatic).Forget();
    }

    protected override void Deinitialize() => (_consentViewInfos, _didAskForConsent) = ([], ConsentType.None);

    static ConsentType Union(IEnumerable<ConsentType> types) => types.Aggregate(ConsentType.None, (all, type) => all | type);

    /// <summary>
    /// Gives null, after logging, for a name that leads to no class implementing IConsentView;
    /// Initialize then leaves the entry out of the views.
    /// </summary>
    static Type? ViewTypeOf(ConsentTypeViewConfiguration entry)
    {
        var type = ReflectionUtility.GetTypeIncludingFormerNames(entry.consentViewTypeName);
        if (type?.IsAssignableTo(typeof(IConsentView)) == true)
            return type;
        Log.Error($"ConsentService consent view type '{entry.consentViewTypeName}' not found. Check '{nameof(ConsentConfigNode)}'.");
        return null;
    }

    static string Describe(ConsentViewResult result) => string.IsNullOrEmpty(result.Error)
        ? string.Concat(result.Consents.Select(consent => $"\n{consent.Type} : {consent.ServiceIdentifier} : {consent.Status}"))
        : $"an error: '{result.Error}'.";

    ConsentViewResult Failure(string error)
    {
        Guarded.Each(AskForConsentFailed, error);
        return new ConsentViewResult(error);
    }

    /// <summary>
    /// Each consent is stored before its listeners run, so they can already read it with
    /// GetConsentStatus. One without a service identifier is announced but not stored.
    /// ConsentChanged waits until all are stored: three legal consents raise ConsentStatusChanged
    /// three times, then ConsentChanged once.
    /// </summary>
    void Apply(IReadOnlyList<Consent> consents)
    {
        foreach (var consent in consents)
        {
            if (!string.IsNullOrEmpty(consent.ServiceIdentifier))
                _consents[consent.ServiceIdentifier] = consent;
            foreach (var listener in Delegate.EnumerateInvocationList(ConsentStatusChanged))
                Guarded.Run(consent, each => listener(each.Type, each.ServiceIdentifier, each.Status));
        }
        foreach (var type in consents.Select(consent => consent.Type).Distinct())
            Guarded.Each(ConsentChanged, type);
    }

    sealed record ConsentViewInfo(Type ConsentViewType, ConsentType ConsentType)
    {
        public IConsentView CreateView() => (IConsentView)ReflectionUtility.CreateInstance(ConsentViewType)!;
    }
}
