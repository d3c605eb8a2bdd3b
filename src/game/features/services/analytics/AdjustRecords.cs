/*
 * Defines the data that is exchanged about attribution: the event to track, the source of an
 * install, and events that arrive as a batch in `IncomingAdjustEvents`. The types hold values
 * only. Their lists start empty and not null, so they can be filled or looped over at once.
 */
using Vexo.App;

namespace Vexo.Analytics;

public enum AdjustEnvironment { Sandbox, Production }

/// <summary>
/// The dictionaries take part in record equality by reference, so two events with the same token
/// aren't equal. A copy made with `with` shares its dictionaries with the source.
/// </summary>
public sealed record AdjustEvent(string Token)
{
    public Dictionary<string, string> CallbackParameters { get; } = [];
    public Dictionary<string, string> PartnerParameters { get; } = [];
}

/// <summary>Which advert has led to the install. The game sends this to its server at the login.</summary>
public sealed record AdjustAttribution
{
    public string? adid { get; set; }
    public string? network { get; set; }
    public string? adgroup { get; set; }
    public string? campaign { get; set; }
    public string? creative { get; set; }
    public string? clickLabel { get; set; }
    public string? trackerName { get; set; }
    public string? trackerToken { get; set; }
    public string? costType { get; set; }
    public double? costAmount { get; set; }
    public string? costCurrency { get; set; }
    public string? fbInstallReferrer { get; set; }
}

/// <summary>
/// Describes an event as plain data, with its parameters as arrays of pairs, unlike `AdjustEvent`,
/// which collects them in dictionaries.
/// </summary>
public sealed class AdjustVexoEvent
{
    public string? eventName { get; set; }
    public string? eventToken { get; set; }
    public Revenue? eventRevenue { get; set; }
    public Parameter[] callbackParameters { get; set; } = [];
    public Parameter[] partnerParameters { get; set; } = [];
    public string? transactionId { get; set; }
    public string? callbackId { get; set; }

    public sealed record Revenue(double amount, string currency);

    public sealed record Parameter(string key, string value);
}

public sealed class IncomingAdjustEvents : ConvertableObject
{
    public AdjustVexoEvent[] events { get; set; } = [];
}
