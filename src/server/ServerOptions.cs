using System.Text.Json.Nodes;

namespace Gemtide.Server;

public sealed record ServerOptions
{
    /// <summary>Where the players are kept; made when missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The packed content, with its folders rules, server and bundles.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The loopback port; 0 takes a free one.</summary>
    public int Port { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Makes boards and prizes repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>A socket that has not proved a player by then is closed.</summary>
    public TimeSpan SocketLoginTime { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Opens the developers' commands to every player.</summary>
    public bool AllAreDevelopers { get; init; }

    /// <summary>Without it a new player starts on a free board, as tests and benchmarks want.</summary>
    public bool NewPlayersGetTutorial { get; init; }

    /// <summary>Changes a file of content/server as it is read, perhaps several times. It is given the name without ".json".</summary>
    public Action<string, JsonObject>? EditContent { get; init; }

    /// <summary>Hears of the server's own failures, on any thread.</summary>
    public Action<Exception> OnFailure { get; init; } = failure => Console.Error.WriteLine($"Game server: {failure}");
}
