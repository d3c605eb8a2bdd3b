using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Starts the game with the popups for the treat streak and for party time, which open at each login.</summary>
    public static PlayedGame StartWithGifts(Action<PlayerState> player) =>
        Start(player, server: Edits.Server(Edits.AtLogin("TreatStreak", "PartyTime")));

    /// <summary>Opens a popup by its side button, as soon as the button can be tapped.</summary>
    public void OpenBySideButton(string button, string popup)
    {
        UntilNoPopup();
        Pass(1);
        Tap($"Holder/{button}");
        ShowsPopup(popup);
    }

    /// <summary>
    /// Starts on the island before <paramref name="island"/> and finishes it with real taps, so that the player arrives on
    /// <paramref name="island"/>. The chest for the finished island holds only coins.
    /// </summary>
    /// <param name="daysSinceLogin">For how many days the game has been open when the player arrives.</param>
    public static PlayedGame ArriveOnIsland(int island, int daysSinceLogin = 0)
    {
        var onlyCoins = Edits.In("village", json =>
            json["islands"]![island - 2]!["chest"] = JsonNode.Parse("""[{ "gift": "Coins", "amount": 1 }]"""));
        var game = Start(OnIsland(island - 1, coins: 9_000_000, 5, 5, 5, 5, 4), server: Edits.Server(onlyCoins));
        game.Clock.Advance(TimeSpan.FromDays(daysSinceLogin));
        game.FinishIsland();
        game.Shows($"Location{island:000}");
        game.Pass(6);
        return game;
    }

    /// <summary>Collects the chest that opens over a mini game.</summary>
    public void CollectChest()
    {
        Shows("Chest");
        Pass(2.2f);
        Picture("games-chest");
        Tap("chest/collect");
        UntilGone("Chest");
    }

    /// <summary>Opens the decks of cards that are waiting, and then checks that the counters show the server's totals.</summary>
    public void Settle()
    {
        Pass(3);
        while (PopupManager.Instance.CurrentPopup?.popupName == PopupsNames.COLLECT_CARD_DECK_EXPERIENCE_POPUP)
        {
            WatchDeck();
            CollectDeck();
            Pass(1);
        }

        UntilNoPopup();
        var player = Server.ReadPlayer();
        UntilOwns(player.Coins.Total, player.Moves.Total);
    }
}
