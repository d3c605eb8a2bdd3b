/*
 * Opens the coin store on a tap and owns a FreeGiftDot from OnStart until OnDestroyed.
 */
using Feature.FeaturesButton;
using Vexo.UI;

namespace Feature.CoinStore;

/// <summary>The store's button in the row below the board.</summary>
public sealed class CoinStoreButton : FeatureButton
{
    SceneObject _redNotification = null!;
    FreeGiftDot? _dot;

    public override void LoadFeature() => Open(new ShowCoinStorePopupCommand());

    protected override void OnStart()
    {
        base.OnStart();
        AddListener(LoadFeature, resetButton: true);
        _dot = new FreeGiftDot(_redNotification);
    }

    protected override void OnDestroyed()
    {
        // The dot listens to static events, which would otherwise keep calling it after the button
        // is gone.
        _dot?.Dispose();
        base.OnDestroyed();
    }
}
