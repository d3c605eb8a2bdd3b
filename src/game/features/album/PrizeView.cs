using Vexo.Services;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

static class PrizeView
{
    /// <summary>Shows the prize, or nothing at all.</summary>
    public static void SetPrize(this RewardContainer view, Message? prize)
    {
        view.Object.SetActive(prize != null);
        if (prize != null)
            view.SetReward(prize);
    }
}
