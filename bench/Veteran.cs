/*
 * Builds a well-advanced player: Equip fills the state at the start, the server then grants three
 * prizes, and after the downloads a new login leads to a board without popups.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Bench;

/// <summary>A player on the last island, with every feature open, every boost running and every bundle downloaded.</summary>
static class Veteran
{
    public static PlayedGame Start(string? home = null)
    {
        var game = PlayedGame.Start(Equip, home);
        game.Server.Run(call =>
        {
            call.Grant(new Prize(Gift.WinFrenzo, 600), null, Delivery.Answered);
            call.Grant(new Prize(Gift.CoinFrenzo, 600), null, Delivery.Answered);
            call.Grant(new Prize(Gift.BuildFrenzo, 600) { Percent = 25 }, null, Delivery.Answered);
        });
        game.UntilAllIsDownloaded();
        game.Relogin();
        game.ClosePopups();
        game.UntilBoard();
        return game;
    }

    /// <summary>Closes popups until none has opened for a second.</summary>
    public static void ClosePopups(this PlayedGame game)
    {
        // Time passes before the first check, so a popup that is queued during that second is
        // still closed in the next round.
        do
        {
            PopupManager.Instance.CurrentPopup?.ClosePopup();
            game.Pass(1);
        }
        while (PopupManager.IsAnyPopupInQueue());
    }

    static void Equip(PlayerState player)
    {
        // Sets 1 to 6 with seven cards each: 101 to 107, 201 to 207 and so on up to 607, 42 cards
        // in all.
        PlayedGame.WithCards([.. Enumerable.Range(1, 6).SelectMany(set => Enumerable.Range(set * 100 + 1, 7))])(player);
        PlayedGame.OnIsland(8, coins: 5_000_000, 4, 3, 5, 2, 4)(player);
        player.Moves.Set(10);
        player.State<FriendsState>().Friends = [.. Enumerable.Range(101, 8)];
    }
}
