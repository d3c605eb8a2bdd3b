using Vexo.App;

namespace Vexo.Services;

/// <summary>What a phone's system would keep. Nobody else asks the player here, so the game's own question is the permission.</summary>
public static class NotificationPermission
{
    const string Key = "NOTIFICATION_PERMISSION";

    public static event Action? Changed;

    public static bool IsAllowed => ConstStoredPrefs.GetBool(Key);

    public static void Grant()
    {
        if (IsAllowed)
            return;

        ConstStoredPrefs.SetBool(Key, true);
        Guarded.Each(Changed);
    }
}
