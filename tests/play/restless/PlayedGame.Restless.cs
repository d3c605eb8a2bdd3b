using Gemtide.Server;
using Vexo.Services;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>With all that other tests are spared: raids, offers, gifts, the tutorial of a new player, and the questions.</summary>
    public static PlayedGame LaunchUnspared(
        string home, DateTime start, Func<ServerOptions, ServerOptions> server, Action<PlayerState>? player)
    {
        _start = start;
        _showsOffers = _showsGifts = true;
        DecodeOnlyWhatIsDrawn();
        var game = Launch(player, home, server, raids: true, consent: player == null ? null : true);
        game.Network.PushesComeFirst = true;
        Settings.Delete(ShowAllowNotificationsPopupCommand.LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY);
        return game;
    }
}
