using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>One command of one player. What it changes, grants and pushes takes effect together, or not at all if it throws.</summary>
public sealed partial class Call
{
    /// <summary>What is due this soon counts as due: the client asks exactly on time by its own clock.</summary>
    public static readonly TimeSpan Grace = TimeSpan.FromSeconds(2);

    readonly GameApi _api;

    internal Call(GameApi api, PlayerState player, Fields request)
    {
        _api = api;
        Player = player;
        Request = request;
        Now = api.Now;
    }

    public PlayerState Player { get; }
    public Fields Request { get; }

    /// <summary>UTC, and the same all through the command. It can be earlier than that of the last one.</summary>
    public DateTime Now { get; }

    /// <summary>The game is loading: it hears no push, and takes all from the login's answer.</summary>
    public bool IsLogin { get; internal set; }

    public Random Random => _api.Random;
    public bool IsDeveloper => Player.IsDev || _api.Options.AllAreDevelopers;

    /// <summary>Asks the features anew each time.</summary>
    public Terms Terms => Tell(new Terms());

    /// <summary>How many buildings the player can pay for now.</summary>
    public int Buildable => Tell(new BuildableAsked()).Count;

    /// <summary>The made-up players as they are now.</summary>
    public IReadOnlyList<Captain> Captains => field ??= Feature<Cast>().Around(Player, Now);

    internal Database Database => _api.Database;
    internal Backup Backup => _api.Backup;
    internal ServerOptions Options => _api.Options;

    public Captain? Captain(long? id) => Captains.FirstOrDefault(captain => captain.Id == id);

    public bool IsDue(DateTime time) => time <= Now + Grace;

    /// <summary>
    /// The rule for a clock that was wrong and is set right: nobody waits longer than usual. Every date that a feature stores and waits
    /// for goes through it whenever time has passed.
    /// </summary>
    public DateTime Within(TimeSpan wait, DateTime end) => end > Now + wait ? Now + wait : end;

    /// <summary>The same for the date of something that has happened already.</summary>
    public DateTime Past(DateTime time) => Within(TimeSpan.Zero, time);

    public T State<T>() where T : class => Player.State<T>();

    public T Feature<T>() where T : IFeature => _api.Map.Find<T>();

    /// <summary>Passes news to every feature that hears its type, and returns it with whatever they filled in.</summary>
    public T Tell<T>(T news)
    {
        _api.Map.Tell(this, news);
        return news;
    }

    /// <summary>Leaves after the commit. It can be lost, so whatever the player must still get has to be state too.</summary>
    public void Push(string name, JsonObject data) => Player.Outbox.Add(new Push(name, data));

    /// <summary>The address of content/server/pictures/NAME.svg as a PNG file. It holds for this run only: never store it.</summary>
    public string Picture(string name) => Pictures.AddressOf(_api.Address, name);

    /// <summary>The player has the level, and the feature's switch, if it has one, is on.</summary>
    public bool IsOpen(Gate gate) => Feature<UserRecord>().IsOpen(gate, Player.Level);

    public void RequireOpen(Gate gate) => Require(IsOpen(gate), $"{gate} isn't open yet.");

    public void Require([DoesNotReturnIf(false)] bool condition, string reason, RefusalCode code = RefusalCode.Other)
    {
        if (!condition)
            throw new Refusal(reason, code);
    }

    /// <summary>A number of the request, which must be at least 0 and below the count.</summary>
    public int Index(string key, int count) =>
        Request[key].Int is { } index && index >= 0 && index < count ? index : throw new Refusal($"\"{key}\" is out of range.");

    /// <summary>The bets for an answer's "moveOptions". Each stays valid until a move has been answered without it.</summary>
    public JsonArray OfferBets()
    {
        var bets = Terms.Bets;
        Player.OfferedBets = [.. Player.OfferedBets.Union(bets)];
        return Wire.List(bets);
    }
}

/// <summary>A command from somebody who need not be logged in.</summary>
public sealed class Visit
{
    internal Visit(GameApi api, Fields request) => (Api, Request) = (api, request);

    public Fields Request { get; }
    internal GameApi Api { get; }
}
