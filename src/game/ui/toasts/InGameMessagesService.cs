/*
 * Turns short notices into toasts: the public calls lead to AddInGameMessage, which makes a panel
 * from a prefab on the in-game messages canvas and hands it a record. Connection notices from
 * HttpProvider take the same path, through the handler that Initialize adds. The nested record
 * classes carry the text, and their type tells one kind of message from another.
 */
using Vexo.App;

namespace Vexo.UI;

/// <summary>Shows toasts. Each slides in at once, above everything else, and closes by itself.</summary>
public sealed class InGameMessagesService : SingletonObject<InGameMessagesService>
{
    protected override void Initialize() => HttpProvider.NoticeDue += OnConnectionNotice;

    public InGameMessagePanel? AddInGameMessage(ConvertableObject? record)
    {
        var panel = Utils.GetMessageViewPrefab<InGameMessagePanel>(PopupsPaths.INGAME_MESSAGE_PANEL_PREFAB)
            ?.Instantiate(Referencer.Instance._inGameMessagesCanvas.Transform);
        // A missing prefab is logged and gives null, so callers must be ready for no panel.
        if (panel is null)
            VexoLog.LogError("InGameMessagesService: Error getting inGameMessagePanelPrefab!");
        panel?.InitMessage(record);
        return panel;
    }

    public void ShowSystemMessage(string text) => AddInGameMessage(new SystemMessage { mainMessageText = text });

    /// <summary>Tells the player that their tap had no effect.</summary>
    public InGameMessagePanel? ShowRefusal(string text = "That didn't work.\nPlease try again.") =>
        AddInGameMessage(new RefusalMessage { mainMessageText = text });

    void OnConnectionNotice(ConnectionNotice notice, string? reason)
    {
        // A given reason replaces the fixed texts, whatever the notice is. Without one, a notice
        // other than ConnectionLost is shown as a slow connection.
        if (reason != null)
            ShowSystemMessage(reason);
        else
            AddInGameMessage(notice == ConnectionNotice.ConnectionLost ? new ConnectionLostMessage() : new SlowConnectionMessage());
    }

    public class InGameMessageBase : Feature.Location.PlayerData
    {
        public string? mainMessageText { get; set; }
    }

    public class SystemMessage : InGameMessageBase;

    public sealed class RefusalMessage : SystemMessage;

    public sealed class SlowConnectionMessage : SystemMessage
    {
        public SlowConnectionMessage() => mainMessageText = "Your internet connection\nappears to be slow";
    }

    public sealed class ConnectionLostMessage : SystemMessage
    {
        public ConnectionLostMessage() => mainMessageText = "Connection Lost";
    }

    /// <summary>Tells the player that they have no pick-axes left.</summary>
    public sealed class DigMessage : InGameMessageBase;
}
