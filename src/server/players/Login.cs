using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// A guest's secret, the socket GUID, is derived from the device id. So it stays valid over logins and restarts,
/// while the database holds only its hash and nothing of the device id.
/// </summary>
sealed class Login(NewPlayerTuning newPlayer) : IFeature
{
    const int Success = 1;

    public void Map(FeatureMap map) => map.OpenCommand("login/login_as_guest", AsGuest);

    static void BeginSession(Call call)
    {
        call.Player.Logins++;

        // The user record holds all that these would tell, and a loading game could not show them.
        call.Player.Outbox.Clear();
    }

    JsonObject AsGuest(Visit visit)
    {
        var device = visit.Request["mobileGuest"]["uid"].Text;
        if (string.IsNullOrWhiteSpace(device))
            throw new Refusal("The device id is missing.");

        var secret = Guid.Parse(Wire.Hash($"guest {device}")[..32]).ToString();
        var id = visit.Api.Players.FindBySecret(secret) ?? AddPlayer(visit.Api, secret);
        visit.Api.Change(id, BeginSession);

        var host = visit.Api.Address.GetLeftPart(UriPartial.Authority);
        return new JsonObject
        {
            ["guid"] = id,
            ["socket_guid"] = secret,
            ["isGuest"] = true,
            ["code"] = Success,
            ["managerAPI"] = new JsonObject { ["HTTP_PREFIX_ENGINE"] = host, ["SOCKET_PREFIX_ENGINE"] = host },
        };
    }

    long AddPlayer(GameApi api, string secret)
    {
        var id = api.Players.Add(secret, newPlayer.Create(api.Now));
        api.Change(id, call => call.Tell(new PlayerCreated()));
        return id;
    }
}
