/*
 * Polls the service on every update until an EmbeddedSquare is available, then shows it in
 * rawImage. _currentAd stops further requests while an advert is held. OnAdHidden clears it, so
 * the next update starts looking again.
 */
namespace Pelagon.CrossPromo.Samples;

/// <summary>A sample that shows how to use an <see cref="EmbeddedSquare"/> in a user interface.</summary>
public sealed class EngineNativeAdVideoPlayer : Component, IPointerClick
{
    string? placement;
    Image rawImage = null!;

    EmbeddedSquare? _currentAd;

    public string Placement => string.IsNullOrEmpty(placement) ? "default" : placement;

    public void OnPointerClick(PointerEvent pointer)
    {
        Log.Info("[CP] Clicked an ad");
        _currentAd?.Click();
    }

    protected override void OnCreated() => rawImage.Enabled = false;

    protected override void OnUpdate()
    {
        if (_currentAd != null || Core.GetService<CrossPromoService>() is not { } service
            || !service.IsAdAvailable<EmbeddedSquare>(Placement))
            return;
        Log.Info("[CP] Show Ad");
        (_currentAd = service.GetAd<EmbeddedSquare>(Placement))?.Show(rawImage, Object, OnAdHidden);
    }

    protected override void OnDestroyed() => _currentAd?.Hide();

    void OnAdHidden(EmbeddedSquare ad) => (_currentAd, rawImage.Enabled) = (null, false);
}
