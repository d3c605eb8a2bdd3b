using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>Knows the player by the device alone.</summary>
public sealed class GuestLogin : BaseLogin
{
    const long PlaceholderUserGuid = 1;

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

        HttpProvider.PostData<InitLoginResponseData>(HttpAPICommands.LOGIN_AS_GUEST, request)
            .OnResultReceived(ResponseReceivedHandler)
            .Send();
    }
}
