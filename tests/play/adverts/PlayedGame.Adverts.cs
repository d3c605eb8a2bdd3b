using Pelagon.StandIns;
using Vexo.Services.Ads;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Sits through the advert that opens, and double-clicks it away. Gives its card: "Sample", "Poster" or "Games".</summary>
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

    /// <summary>Asks as a feature would, as soon as an advert is ready. The list gets the answers.</summary>
    public List<bool> AskForAdvert()
    {
        var answers = new List<bool>();
        Until(AdsService.Instance.IsAdReady);
        AdsService.Instance.ShowAd(answers.Add);
        return answers;
    }

    /// <summary>The promotion service's hits of one kind, as "unit game".</summary>
    public string[] PromoHits(string kind) => [.. Server.PromoHits.Where(hit => hit.Kind == kind).Select(hit => $"{hit.Unit} {hit.Game}")];
}
