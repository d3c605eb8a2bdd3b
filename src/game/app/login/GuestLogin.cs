using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>Logs in without an account: the server knows the player by the device's id.</summary>
public sealed class GuestLogin : BaseLogin
{
    public override LoginType Kind => LoginType.Guest;

    public override void InitLogin()
    {
        var request = new GuestLoginData();

        // Only the first login after the start of the game needs placeholder ids. At a relogin the old ids stay, because other requests may
        // need them until the login is answered.
        if (request.applicationInfo.socket_guid == null)
            ApplicationInfo.SetData(PlaceholderUserGuid, Guid.NewGuid());
        if (ConstStoredPrefs.GetString(ConstStoredPrefs.OVERRIDE_LOCAL_ID_KEY) is { Length: > 0 } uid)
        {
            request.mobileGuest.uid = uid;
            Log.Info("Editor only - Logging In with Override User ***");
        }

        PostInitLogin(HttpAPICommands.LOGIN_AS_GUEST, request);
    }
}
