using Vexo.App;

namespace Vexo.UI;

/// <summary>Toasts: each slides in at once, over whatever is shown, and leaves by itself.</summary>
public sealed class InGameMessagesService : SingletonObject<InGameMessagesService>
{
    protected override void Initialize() => HttpProvider.NoticeDue += OnConnectionNotice;

    public void AddInGameMessage(ConvertableObject? record)
    {
        if (Utils.GetMessageViewPrefab<InGameMessagePanel>(PopupsPaths.INGAME_MESSAGE_PANEL_PREFAB) is { } panel)
            panel.Instantiate(Referencer.Instance._inGameMessagesCanvas.Transform).InitMessage(record);
        else
            VexoLog.LogError("InGameMessagesService: Error getting inGameMessagePanelPrefab!");
    }

    public void ShowSystemMessage(string text) => AddInGameMessage(new SystemMessage { mainMessageText = text });

    /// <summary>Why a tap did nothing.</summary>
    public void ShowRefusal(string text = "That didn't work.\nPlease try again.") =>
        AddInGameMessage(new RefusalMessage { mainMessageText = text });

    void OnConnectionNotice(ConnectionNotice notice, string? reason)
    {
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

    /// <summary>Out of pick-axes.</summary>
    public sealed class DigMessage : InGameMessageBase;
}
