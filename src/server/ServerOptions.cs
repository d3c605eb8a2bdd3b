using System.Text.Json.Nodes;

namespace Gemtide.Server;

public sealed record ServerOptions
{
    /// <summary>The folder in which the players are stored. It is created if it is missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder of the packed content, with the subfolders rules, server and bundles.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>The port on this computer; 0 takes a free one.</summary>
    public int Port { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Makes the random boards and prizes repeatable.</summary>
    public int? Seed { get; init; }

    /// <summary>How long a new socket may stay open before the client has proved who its player is.</summary>
    public TimeSpan SocketLoginTime { get; init; } = TimeSpan.FromSeconds(20);

    /// <summary>Opens the developers' commands to every player.</summary>
    public bool AllAreDevelopers { get; init; }

    /// <summary>Whether new players begin with the tutorial. Tests and benchmarks usually do without it.</summary>
    public bool NewPlayersGetTutorial { get; init; }

    /// <summary>Can change what is read from the content's JSON files. The string is a file's name without ".json".</summary>
    public Action<string, JsonObject>? EditContent { get; init; }

    /// <summary>Called with the server's own failures, on any thread.</summary>
    public Action<Exception> OnFailure { get; init; } = failure => Console.Error.WriteLine($"Game server: {failure}");
}
