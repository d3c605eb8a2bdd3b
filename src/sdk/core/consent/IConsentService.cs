namespace Pelagon.Privacy;

[Flags]
public enum ConsentType { None = 0, Legal = 1, AdvertisingIdentifier = 2, All = 3 }

public enum ConsentStatus { Unknown, Granted, Denied, Unavailable }

/// <param name="ServiceIdentifier">
/// The consent platform's id of the service that processes the player's data; null if the consent applies to all services.
/// </param>
public readonly record struct Consent(ConsentType Type, string? ServiceIdentifier, ConsentStatus Status)
{
    public Consent(ConsentType type, ConsentStatus status) : this(type, null, status) { }
}

public sealed record ConsentViewResult(
    IReadOnlyList<Consent> Consents, string? Error = null, IReadOnlyDictionary<ConsentType, string>? ConsentErrors = null)
{
    public ConsentViewResult(string error) : this([], error) { }
}

/// <summary>Asks the player for consent. A new instance is created for each question.</summary>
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
    /// <summary>Raised once for each type of consent in the player's answer, after ConsentStatusChanged.</summary>
    event Action<ConsentType>? ConsentChanged;

    /// <summary>Raised once for each consent in the player's answer. The string is the consent's ServiceIdentifier.</summary>
    event Action<ConsentType, string?, ConsentStatus>? ConsentStatusChanged;
    event Action<string>? AskForConsentFailed;

    /// <summary>Returns the consents of a single type. Combined types aren't supported.</summary>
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

    /// <summary>The class of the view that asks for this consent; empty if the consent isn't needed.</summary>
    [TypeSelector(typeof(IConsentView))]
    public string? consentViewTypeName;
    public bool askForConsentAutomatically;
}
