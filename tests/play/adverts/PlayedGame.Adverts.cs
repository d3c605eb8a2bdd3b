using Pelagon.StandIns;
using Vexo.Services.Ads;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>
    /// Watches the next advert to its end and closes it with a double click. Returns the name of its card: "Sample", "Poster" or "Games".
    /// </summary>
    public string WatchAdvert(Action? beforeClosing = null)
    {
        Until(() => Scene.Find<AdvertCard>());
        var name = Scene.Find<AdvertCard>()!.Name.Replace("(Clone)", "");
        Shows($"{name}/stage/close");
        Pass(0.4f);
        beforeClosing?.Invoke();
        Tap($"{name}/stage/close");
        Pass(0.3f);
        Tap($"{name}/stage/close");
        UntilGone($"{name}/stage");
        Step(5);
        return name;
    }

    /// <summary>
    /// Shows an advert, like a feature would, as soon as one is ready. Whether it was watched is added to the returned list later.
    /// </summary>
    public List<bool> AskForAdvert()
    {
        var answers = new List<bool>();
        Until(AdsService.Instance.IsAdReady);
        AdsService.Instance.ShowAd(answers.Add);
        return answers;
    }

    /// <summary>
    /// The events of this kind, such as "click" or "seen", that the server has received for promoted games. Each is returned as the type of
    /// advert and the game's name, such as "rewarded yodel-yak".
    /// </summary>
    public string[] PromoHits(string kind) => [.. Server.PromoHits.Where(hit => hit.Kind == kind).Select(hit => $"{hit.Unit} {hit.Game}")];
}
