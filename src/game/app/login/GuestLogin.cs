using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>Knows the player by the device alone.</summary>
public sealed class GuestLogin : BaseLogin
{
    public override LoginType Kind => LoginType.Guest;

    public override void InitLogin()
    {
        var request = new GuestLoginData();
        ApplicationInfo.SetData(PlaceholderUserGuid, Guid.NewGuid());
        if (ConstStoredPrefs.GetString(ConstStoredPrefs.OVERRIDE_LOCAL_ID_KEY) is { Length: > 0 } uid)
        {
            request.mobileGuest.uid = uid;
            Log.Info("Editor only - Logging In with Override User ***");
        }

        PostInitLogin(HttpAPICommands.LOGIN_AS_GUEST, request);
    }
}
