/*
 * Decides whether to ask for permission, shows the popup and acts on the answer. The command first
 * claims its turn by the stored time of the last popup, then shows AllowNotificationPopup. The
 * popup's button sets a positive answer, which reaches OnAnswer and starts a routine that grants
 * the permission. After that the server and the settings menu are told.
 */
using System.Collections;
using System.Globalization;
using Vexo.App;
using Vexo.UI;

namespace Vexo.Services;

/// <summary>
/// Asks the player whether the game may send reminders. Does nothing if they were asked recently, unless <see cref="ToggleLastSeenCheck"/>
/// has switched off this check.
/// </summary>
public sealed class ShowAllowNotificationsPopupCommand() : GetPopupCommand(PopupsPaths.ALLOW_NOTIFICATION_POPUP)
{
    public const string LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY = "LastOpenNotificationPopupTimeKey";

    const string _commandName = nameof(ShowAllowNotificationsPopupCommand);
    const string TimeFormat = "yyyy/MM/dd HH:mm:ss";

    bool _checkIfLastSeen = true;

    /// <summary>
    /// Waits one frame and then grants. Grant raises its Changed event before onResponse is called,
    /// so listeners to that event have already run by then.
    /// </summary>
    public static IEnumerator AskForNotificationRoutine(Action<bool> onResponse)
    {
        yield return null;
        NotificationPermission.Grant();
        VexoLog.Log($"{_commandName}: {nameof(AskForNotificationRoutine)} -> {GetAnswer(NotificationPermission.IsAllowed)}");
        onResponse(NotificationPermission.IsAllowed);
    }

    public static string GetAnswer(bool permission) =>
        permission ? "access granted".Color(new Color(0, 1, 0)) : "access denied".Color(new Color(1, 0, 0));

    public ShowAllowNotificationsPopupCommand ToggleLastSeenCheck(bool state) => this.With(() => _checkIfLastSeen = state);

    protected override void InternalExecute()
    {
        // ClaimTurn also stores the time, so with the check switched off the popup leaves the last
        // time unchanged.
        if (_checkIfLastSeen && !ClaimTurn())
            return;

        WithAutoShowPopup();
        base.InternalExecute();
    }

    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithDialogResponseBoolean(OnAnswer);

    /// <summary>
    /// Returns false if the last popup was too recent; otherwise stores the current time and
    /// returns true. The time is stored before the player answers, so ignoring the popup counts as
    /// being asked.
    /// </summary>
    static bool ClaimTurn()
    {
        var stored = ConstStoredPrefs.GetString(LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY);
        // A missing or unreadable time counts as never asked. Duration drops the sign: if the
        // clock was set back and the stored time lies 30 days ahead, an interval of 1 day has
        // passed. A negative difference would block the popup until the clock caught up.
        if (DateTime.TryParseExact(stored, TimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var lastSeen)
            && (Clock.UtcNow - lastSeen).Duration() < GameManager.GetLocalPushNotificationsDesign().allowNotificationPopupInterval)
            return false;

        ConstStoredPrefs.SetString(LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY, Clock.UtcNow.ToString(TimeFormat, CultureInfo.InvariantCulture));
        return true;
    }

    static void OnAnswer(bool isAllowed)
    {
        if (!isAllowed)
            return;

        GameManager.Instance.StartRoutine(AskForNotificationRoutine(permission =>
        {
            VexoLog.Log($"{_commandName}: Notifications permission status -> {GetAnswer(permission)}");
            // Needed even though Grant raises an event that does the same, because Grant raises
            // none if the permission existed already.
            OneSignalHandler.UpdateNotificationSettings(_commandName);
            VexoSettingsMenu.OnNotificationToggleChanged(true);
        }));
    }
}

public sealed class AllowNotificationPopup : PopupBase
{
    VexoButton _allowNotificationButton = null!;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _allowNotificationButton.AddListener(Allow);
    }

    public override void ClosePopup()
    {
        // Disabled first, so that another tap can't answer again while the popup closes.
        _allowNotificationButton.Interactable = false;
        base.ClosePopup();
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"AllowNotificationPopup: Error init popup! ex -> {exception}";

    void Allow()
    {
        SetPopupDialogBooleanResponse(true);
        ClosePopup();
    }
}
