using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Who runs out of coins or moves gets a sale too. The player has had today's spin.</summary>
    public static PlayedGame StartWithOffers(Action<PlayerState>? player = null, Action<string, JsonObject>? numbers = null)
    {
        return Start(SetUp, server: Edits.Server(Edits.In("user", OfferSales) + numbers));

        static void OfferSales(JsonObject user)
        {
            foreach (var flow in new[] { "outOfCoinsPopups", "outOfMovesPopups" })
                user["popupsFlowSettings"]![flow]!.AsArray().Insert(0, "Sales");
        }

        void SetUp(PlayerState state)
        {
            state.Level = 2;
            state.State<WheelState>().LastDailySpin = state.Created;
            player?.Invoke(state);
        }
    }

    public void OpenStore()
    {
        Until(() => Find("hud/counters").Get<CanvasGroup>()!.BlocksTaps);
        Tap("counters/coins");
        ShowsPopup(PopupsNames.COIN_STORE_POPUP);
        Pass(0.5f);
    }

    /// <summary>Answers the purchase window, with "buy" or "close".</summary>
    public void AnswerPurchase(string button = "buy")
    {
        Shows("PurchaseWindow");
        Pass(0.4f);
        Tap($"PurchaseWindow/popup/panel/{button}");
    }

    public void CollectPrizes()
    {
        ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        Pass(2);
        Tap("collect");
        UntilGone(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
    }

    /// <summary>The counters come to show the server's totals, and those are the given ones.</summary>
    public void UntilOwns(long coins, long moves)
    {
        // Only then has the server surely heard of the last tap.
        Until(() => (Counters.Coins, Counters.Moves) == (coins, moves), 10, $"the counters show {coins} coins and {moves} moves");
        var player = Server.ReadPlayer();
        Assert.Equal((coins, moves), (player.Coins.Total, player.Moves.Total));
    }
}
