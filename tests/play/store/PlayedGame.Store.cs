using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>
    /// Starts a game that offers a sale when the player runs out of coins or moves. Today's free spin of the wheel is already used, so that
    /// the wheel doesn't open.
    /// </summary>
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

    /// <summary>Presses "buy" or "close" in the purchase window.</summary>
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

    /// <summary>Waits until the counters show these totals, and checks that the server has the same ones.</summary>
    public void UntilOwns(long coins, long moves)
    {
        // Waits for the counters first: once they are right, the server has surely received the last tap.
        Until(() => (Counters.Coins, Counters.Moves) == (coins, moves), 10, $"the counters show {coins} coins and {moves} moves");
        var player = Server.ReadPlayer();
        Assert.Equal((coins, moves), (player.Coins.Total, player.Moves.Total));
    }
}
