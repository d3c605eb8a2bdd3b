/*
 * Hides the badge at zero or less and caps the number above 99, so 99 reads "99" and 100 reads
 * "+99". Without a label, SetNotificationAmount changes nothing.
 */
namespace Vexo.UI;

/// <summary>The badge on a button, which can show a number.</summary>
public sealed class NotificationObject : Component
{
    const long MAX_NOTIFICATION_AMOUNT = 99;

    Label? _notificationText;

    public void SetNotificationAmount(long amount)
    {
        if (_notificationText == null)
            return;

        ToggleActive(amount > 0);
        if (amount > 0)
            _notificationText.Text = amount > MAX_NOTIFICATION_AMOUNT ? $"+{MAX_NOTIFICATION_AMOUNT}" : $"{amount}";
    }

    public void ToggleActive(bool state) => Object.SetActive(state);
}
