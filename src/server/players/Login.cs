using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// Logs in guests. A guest's secret, which the client calls "socket_guid", is computed from the device id, so it is the same at every
/// login. The database holds only a hash of the secret, and nothing of the device id.
/// </summary>
sealed class Login(NewPlayerTuning newPlayer) : IFeature
{
    const int Success = 1;

    public void Map(FeatureMap map) => map.OpenCommand("login/login_as_guest", AsGuest);

    public static string SecretOf(string proof) => Guid.Parse(Wire.Hash(proof)[..32]).ToString();

    /// <summary>
    /// Begins a session for the player. The answer holds the id and secret that the client must send with all further requests.
    /// </summary>
    public static JsonObject Admit(GameApi api, long id, string secret, bool isGuest)
    {
        api.Change(id, BeginSession);
        var host = api.Address.GetLeftPart(UriPartial.Authority);
        return new JsonObject
        {
            ["guid"] = id,
            ["socket_guid"] = secret,
            ["isGuest"] = isGuest,
            ["code"] = Success,
            ["managerAPI"] = new JsonObject { ["HTTP_PREFIX_ENGINE"] = host, ["SOCKET_PREFIX_ENGINE"] = host },
        };
    }

    public long AddPlayer(GameApi api, string secret)
    {
        var id = api.Players.Add(secret, newPlayer.Create(api.Now));
        api.Change(id, call => call.Tell(new PlayerCreated()));
        return id;
    }

    static void BeginSession(Call call)
    {
        call.Player.Logins++;
        call.Player.IsLoggingIn = true;

        // The client is still loading and can't show the waiting pushes. The login's answer will hold everything that they tell.
        call.Player.Outbox.Clear();
    }

    JsonObject AsGuest(Visit visit)
    {
        var device = visit.Request["mobileGuest"]["uid"].Text;
        if (string.IsNullOrWhiteSpace(device))
            throw new Refusal("The device id is missing.");

        var secret = SecretOf($"guest {device}");
        return Admit(visit.Api, visit.Api.Players.FindBySecret(secret) ?? AddPlayer(visit.Api, secret), secret, isGuest: true);
    }
}
