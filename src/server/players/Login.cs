using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// A guest's secret, the socket GUID, is derived from the device id. So it stays valid over logins and restarts,
/// while the database holds only its hash and nothing of the device id.
/// </summary>
internal sealed class Login(PlayerStore players, Func<PlayerState> newPlayer, Func<Uri> address)
{
    private const int Success = 1;

    public JsonObject AsGuest(Fields request)
    {
        var device = request["mobileGuest"]["uid"].Text;
        if (string.IsNullOrWhiteSpace(device))
            throw new Refusal("The device id is missing.");

        var secret = Guid.Parse(Wire.Hash($"guest {device}")[..32]).ToString();
        var id = players.FindBySecret(secret) ?? players.Add(secret, newPlayer());
        players.Change(id, BeginSession);

        var host = address().GetLeftPart(UriPartial.Authority);
        return new JsonObject
        {
            ["guid"] = id,
            ["socket_guid"] = secret,
            ["isGuest"] = true,
            ["code"] = Success,
            ["managerAPI"] = new JsonObject { ["HTTP_PREFIX_ENGINE"] = host, ["SOCKET_PREFIX_ENGINE"] = host },
        };
    }

    /// <summary>The sender of a request, if its envelope holds an id and a secret that were issued together.</summary>
    public long? Identify(Fields request)
    {
        var sender = request["applicationInfo"];
        var id = sender["socket_guid"].Text is { } secret ? players.FindBySecret(secret) : null;
        return id == sender["userGuid"].Long ? id : null;
    }

    private static void BeginSession(PlayerState player)
    {
        player.Logins++;
        player.HasMovedSinceLogin = false;
        player.ClawPaid = null;

        // The totals of the user record include these rewards, and a loading game could not show them.
        player.Outbox.Clear();
    }
}
