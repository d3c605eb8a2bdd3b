namespace Pelagon.Privacy;

[Flags]
public enum ConsentType { None = 0, Legal = 1, AdvertisingIdentifier = 2, All = 3 }

public enum ConsentStatus { Unknown, Granted, Denied, Unavailable }

/// <param name="ServiceIdentifier">The consent platform's id of whoever processes the data; none for a consent that holds for all.</param>
public readonly record struct Consent(ConsentType Type, string? ServiceIdentifier, ConsentStatus Status)
{
    public Consent(ConsentType type, ConsentStatus status) : this(type, null, status) { }
}

public sealed record ConsentViewResult(
    IReadOnlyList<Consent> Consents, string? Error = null, IReadOnlyDictionary<ConsentType, string>? ConsentErrors = null)
{
    public ConsentViewResult(string error) : this([], error) { }
}

/// <summary>One way of asking. Each question gets an instance of its own.</summary>
public interface IConsentView
{
    ConsentType SupportedConsentTypes { get; }

    Task<ConsentViewResult> Show();

    /// <summary>Lets the player change an earlier answer.</summary>
    Task<ConsentViewResult> ShowLegalConsentManagement();
}

[ServiceIdentifyingType]
public interface IConsentService : ICoreService
{
    /// <summary>Once for each type in an answer, after all of its statuses.</summary>
    event Action<ConsentType>? ConsentChanged;

    /// <summary>Once for each consent in an answer, with its service identifier.</summary>
    event Action<ConsentType, string?, ConsentStatus>? ConsentStatusChanged;
    event Action<string>? AskForConsentFailed;

    /// <summary>For one type, not a combination.</summary>
    IReadOnlyCollection<Consent> GetConsents(ConsentType consentType);
    ConsentStatus GetConsentStatus(string serviceId);
    bool DidAskForConsent(ConsentType consentType);
    Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType);
    Task<ConsentViewResult> OpenConsentManagementAsync();

    ConsentStatus AdvertisingIdentifierStatus => GetConsents(ConsentType.AdvertisingIdentifier).FirstOrDefault().Status;
}

public sealed class ConsentConfigNode : ConfigNode
{
    public const string ConfigKey = "consent";

    public List<ConsentTypeViewConfiguration>? consentTypeViewConfigurations = [];

    public override string Key => ConfigKey;
}

public sealed class ConsentTypeViewConfiguration
{
    public ConsentType consentType;

    /// <summary>Empty says that this consent isn't needed.</summary>
    [TypeSelector(typeof(IConsentView))]
    public string? consentViewTypeName;
    public bool askForConsentAutomatically;
}
