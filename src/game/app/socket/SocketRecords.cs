/*
 * Describes a socket request and the errors that can end it. SocketProvider moves a request
 * through the statuses and finds it again by reference, while RequestID just appears in its log.
 */
using Vexo.App;

namespace SocketAPI;

public class NetworkError : ConvertableObject
{
    public string? msg { get; set; }
    public int code { get; set; }

    public override string ToString() => $"{code}-error";
}

public sealed class SocketAPIError : NetworkError
{
    public string? customMsg { get; set; }
    public bool isSocketAPIerror { get; set; }
    public string? trace { get; set; }
}

/// <summary>
/// Padding has to stay first: as value 0 it is the status of a new request.
/// </summary>
public enum RequestStatus { Padding, WaitForReconnect, Complete, TimeOut }

/// <summary>An event for the server. It is kept until its time-out.</summary>
public sealed class SocketRequest(string eventName, ConvertableObject payload, SocketDelegateEnum slot)
{
    public Guid RequestID { get; } = Guid.NewGuid();
    public string Event => eventName;
    public RequestStatus RequestStatus { get; set; }
    public ConvertableObject obj => payload;
    public SocketDelegateEnum socketDelegateEnum => slot;
    public DateTime date { get; } = Clock.UtcNow;
}
