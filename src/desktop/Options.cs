/*
 * Turns the command line into one record, or into a FormatException with a message for the player.
 * Parse calls Read, which takes the first option off the list, reads the rest by calling itself
 * and sets its own value on the result. WebAddress and LevelNamed check a value before it is
 * stored. A rule that joins two options belongs in Parse, because only there are all of them
 * known, whatever their order.
 */
using Gemtide.Engine;
using Zentro;

namespace Gemtide.Desktop;

sealed record Options(
    Uri? Server = null, string? Data = null, bool Debug = false, bool Tutorial = true, string? Level = null, Uri? Link = null)
{
    public const string Usage = """
        Gemtide [--server URL] [--data DIR] [--debug] [--level ID] [--no-tutorial] [LINK]
          --server URL  play on that server instead of the built-in one
          --data DIR    keep the player's files there instead of in the user's data folder
          --debug       play as a developer, with the console, the board tools and the game's whole log in the terminal
          --level ID    the same, and open that level of the developers' map at once
          --no-tutorial start a new player on a free board
          LINK          open a link into the game (gemtide://...), also in a game that is running
        """;

    /// <summary>
    /// True if a running game with the same data folder can do all that the arguments ask for: come to the front and open a link.
    /// </summary>
    public bool FitRunningGame => this with { Data = null, Link = null } == new Options();

    /// <exception cref="FormatException">The arguments are wrong. The message says what is wrong with them.</exception>
    public static Options Parse(ReadOnlySpan<string> arguments)
    {
        var options = Read(arguments);
        return options is { Tutorial: false, Server: not null }
            ? throw new FormatException("--no-tutorial is for the built-in server only.")
            : options;
    }

    /// <summary>
    /// The rest is read first and the left option is set last, so the left one of two equal options
    /// wins: "--data a --data b" gives a. A folder or level that is empty or starts with "-" falls
    /// through to the "needs a value" case, so "--data --debug" doesn't use a folder named --debug.
    /// </summary>
    static Options Read(ReadOnlySpan<string> arguments) => arguments switch
    {
        [] => new Options(),
        ["--no-tutorial", .. var rest] => Read(rest) with { Tutorial = false },
        ["--debug", .. var rest] => Read(rest) with { Debug = true },
        ["--server", var url, .. var rest] => Read(rest) with { Server = WebAddress(url) },
        ["--data", [not '-', ..] and var folder, .. var rest] => Read(rest) with { Data = Path.GetFullPath(folder) },
        ["--level", [not '-', ..] and var id, .. var rest] => Read(rest) with { Level = LevelNamed(id), Debug = true },
        ["--server" or "--data" or "--level", ..] => throw new FormatException($"{arguments[0]} needs a value."),
        [var text, .. var rest] when RunningGame.LinkIn(text) is { } link => Read(rest) with { Link = link },
        _ => throw new FormatException($"Unknown option: {arguments[0]}"),
    };

    // Only levels marked "local" can be opened with --level. The others are played through the server.
    static string LevelNamed(string id)
    {
        // The id is what follows "level_" in the file's name: level_12.zs gives 12. Ids are sorted
        // as text, so 10 comes before 9 in the message.
        var levels = Directory.GetFiles(Path.Combine(Folders.Shipped, "LevelScriptOrdered"), "level_*.zs")
            .Where(path => new Reader(File.ReadAllText(path)).FindEntry("local")?.value == "1")
            .Select(path => Path.GetFileNameWithoutExtension(path)["level_".Length..]).Order().ToList();
        return levels.Contains(id) ? id : throw new FormatException($"There is no level {id}. There are: {string.Join(", ", levels)}");
    }

    static Uri WebAddress(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
        ? address
        : throw new FormatException($"Not an http or https address: {url}");
}
