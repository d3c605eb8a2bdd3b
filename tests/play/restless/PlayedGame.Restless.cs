using Gemtide.Server;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>
    /// Prepares the game with everything that other tests leave out: raids, offers, gifts, the tutorial, and all questions to the player.
    /// </summary>
    public static PlayedGame LaunchUnspared(
        string home, DateTime start, Func<ServerOptions, ServerOptions> server, Action<PlayerState>? player)
    {
        _start = start;
        _showsPopups = true;
        DecodeOnlyWhatIsDrawn();
        var game = Launch(player, home, server, raids: true, consent: player == null ? null : true);
        game.Network.PushesComeFirst = true;
        game.AsksForReminders = true;

        // The server logs this error when it starts after its database was deleted. Expect allows it, because the server may start after
        // RestlessRobot has checked the log for the last time.
        game.Expect("was missing or empty. Players restored: 1.");
        return game;
    }
}
