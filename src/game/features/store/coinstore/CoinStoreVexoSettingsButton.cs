using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>The store's shortcut in the menu, with the dot of a free gift.</summary>
public sealed class CoinStoreVexoSettingsButton : VexoSettingsButton
{
    SceneObject _redNotification = null!;
    FreeGiftDot? _dot;

    protected override void OnStart()
    {
        _dot = new FreeGiftDot(_redNotification);
        _dot.CheckNotificationStatus();
    }

    // The row is enabled anew whenever the menu opens.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _dot?.CheckNotificationStatus();
    }

    protected override void OnDestroyed() => _dot?.Dispose();
}
