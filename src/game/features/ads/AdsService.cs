using Vexo.App;
using Vexo.UI;

namespace Vexo.Services.Ads;

/// <summary>The game's front to rewarded adverts. Every request gets one answer: true if the advert was watched.</summary>
public sealed class AdsService : SingletonObject<AdsService>
{
    public const string defaultPlacement = "default";

    string _currentPlacement = "";

    public bool IsAdReady() => DevOptions.Current.DebugAdsStatusFlag ?? false;

    public void ShowAd(Action<bool>? callback, string placement = defaultPlacement)
    {
        var isReady = IsAdReady();
        if (!isReady)
            ShowAdNotAvailableToastMessage();
        if (callback != null)
            Guarded.Run(isReady, callback);
    }

    public void PrepareAdForShowing(string placement) => _currentPlacement = placement;

    public string CurrentPlacement() => _currentPlacement;

    public void ShowAdNotAvailableToastMessage() => InGameMessagesService.Instance.AddInGameMessage(
        new InGameMessagesService.SystemMessage { mainMessageText = "Ad isn’t available at the moment.\nPlease try again later." });
}
