using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>Knows the player by the device alone.</summary>
public sealed class GuestLogin : BaseLogin
{
    public override LoginType Kind => LoginType.Guest;

    public override void InitLogin()
    {
        var request = new GuestLoginData();

        // At a relogin the player's ids stay, or whatever is asked until the answer comes would be refused as a stranger's.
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
