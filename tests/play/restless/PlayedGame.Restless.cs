using Gemtide.Server;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>With all that other tests are spared: raids, offers, gifts, the tutorial of a new player, and the questions.</summary>
    public static PlayedGame LaunchUnspared(
        string home, DateTime start, Func<ServerOptions, ServerOptions> server, Action<PlayerState>? player)
    {
        _start = start;
        _showsPopups = true;
        DecodeOnlyWhatIsDrawn();
        var game = Launch(player, home, server, raids: true, consent: player == null ? null : true);
        game.Network.PushesComeFirst = true;
        game.AsksForReminders = true;

        // A run may end just when the server comes back and finds its database gone.
        game.Expect("was missing or empty. Players restored: 1.");
        return game;
    }
}
