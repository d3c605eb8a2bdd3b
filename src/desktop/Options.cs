namespace Gemtide.Desktop;

sealed record Options(Uri? Server = null, string? Data = null, bool Debug = false, bool Tutorial = true)
{
    public const string Usage = """
        Gemtide [--server URL] [--data DIR] [--debug] [--no-tutorial]
          --server URL  play on that server instead of the built-in one
          --data DIR    keep the player's files there instead of in the user's data folder
          --debug       play as a developer, with the console, the board tools and the whole log in the terminal
          --no-tutorial start a new player on a free board
        """;

    /// <exception cref="FormatException">Tells what is wrong with the arguments.</exception>
    public static Options Parse(ReadOnlySpan<string> arguments) => arguments switch
    {
        [] => new Options(),
        ["--no-tutorial", .. var rest] => Parse(rest) with { Tutorial = false },
        ["--debug", .. var rest] => Parse(rest) with { Debug = true },
        ["--server", var url, .. var rest] => Parse(rest) with { Server = WebAddress(url) },
        ["--data", [not '-', ..] and var folder, .. var rest] => Parse(rest) with { Data = Path.GetFullPath(folder) },
        ["--server" or "--data", ..] => throw new FormatException($"{arguments[0]} needs a value."),
        _ => throw new FormatException($"Unknown option: {arguments[0]}"),
    };

    static Uri WebAddress(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
        ? address
        : throw new FormatException($"Not an http or https address: {url}");
}
