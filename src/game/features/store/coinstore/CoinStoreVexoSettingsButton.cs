using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>The store's button in the menu. A red dot shows that the player can collect a free gift.</summary>
public sealed class CoinStoreVexoSettingsButton : VexoSettingsButton
{
    SceneObject _redNotification = null!;
    FreeGiftDot? _dot;

    protected override void OnStart()
    {
        _dot = new FreeGiftDot(_redNotification);
        _dot.CheckNotificationStatus();
    }

    // This runs whenever the menu opens.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _dot?.CheckNotificationStatus();
    }

    protected override void OnDestroyed() => _dot?.Dispose();
}
