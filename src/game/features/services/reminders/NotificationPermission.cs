using Vexo.App;

namespace Vexo.Services;

/// <summary>Stores whether the player allows reminders. On a phone the operating system would do this.</summary>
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
