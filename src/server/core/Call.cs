using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>One command of one player. Its changes, prizes and pushes take effect together, or not at all if the command throws.</summary>
public sealed partial class Call
{
    /// <summary>What is due within this time counts as due already: the client asks exactly on time, and its clock may be ahead.</summary>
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

    /// <summary>The UTC time, fixed throughout the command. It can be earlier than the last command's, if the clock was set back.</summary>
    public DateTime Now { get; }

    /// <summary>True while the client is loading. The client can't show pushes yet, and takes everything from the login's answer.</summary>
    public bool IsLogin { get; internal set; }

    public Random Random => _api.Random;
    public bool IsDeveloper => Player.IsDev || _api.Options.AllAreDevelopers;

    /// <summary>The bets, discounts and other terms that apply to the player now. Every read asks all features again.</summary>
    public Terms Terms => Tell(new Terms());

    /// <summary>How many buildings the player can pay for now.</summary>
    public int Buildable => Tell(new BuildableAsked()).Count;

    /// <summary>The game's made-up players, with their levels and stars at this moment.</summary>
    public IReadOnlyList<Captain> Captains => field ??= Feature<Cast>().Around(Player, Now);

    internal Database Database => _api.Database;
    internal Backup Backup => _api.Backup;
    internal ServerOptions Options => _api.Options;

    public Captain? Captain(long? id) => Captains.FirstOrDefault(captain => captain.Id == id);

    public bool IsDue(DateTime time) => time <= Now + Grace;

    /// <summary>
    /// Returns the end of a wait, but at most one full wait from now. Features pass their stored dates through this method: a date that was
    /// stored while the clock was ahead would otherwise make the player wait too long.
    /// </summary>
    public DateTime Within(TimeSpan wait, DateTime end) => end > Now + wait ? Now + wait : end;

    /// <summary>
    /// Returns the date of a past event. A date in the future, stored while the clock was ahead, becomes the present time.
    /// </summary>
    public DateTime Past(DateTime time) => Within(TimeSpan.Zero, time);

    public T State<T>() where T : class => Player.State<T>();

    public T Feature<T>() where T : IFeature => _api.Map.Find<T>();

    /// <summary>Passes the news to every feature that listens for its type, and returns it with what the features have filled in.</summary>
    public T Tell<T>(T news)
    {
        _api.Map.Tell(this, news);
        return news;
    }

    /// <summary>
    /// Sends a message to the client after the command's changes are stored. The message can get lost, so also store what the player must
    /// get.
    /// </summary>
    public void Push(string name, JsonObject data) => Player.Outbox.Add(new Push(name, data));

    /// <summary>
    /// The web address of a picture in content/server/pictures. Don't store it, because the server's address can change at the next start.
    /// </summary>
    public string Picture(string name) => Pictures.AddressOf(_api.Address, name);

    /// <summary>Whether the player has reached the level for this part of the game, and the part is switched on.</summary>
    public bool IsOpen(Gate gate) => Feature<UserRecord>().IsOpen(gate, Player.Level);

    public void RequireOpen(Gate gate) => Require(IsOpen(gate), $"{gate} isn't open yet.");

    public void Require([DoesNotReturnIf(false)] bool condition, string reason, RefusalCode code = RefusalCode.Other)
    {
        if (!condition)
            throw new Refusal(reason, code);
    }

    /// <summary>Reads a number from the request, and refuses the command unless the number is at least 0 and below the count.</summary>
    public int Index(string key, int count) =>
        Request[key].Int is { } index && index >= 0 && index < count ? index : throw new Refusal($"\"{key}\" is out of range.");

    /// <summary>
    /// Returns the bets that the player can choose now, for an answer's "moveOptions". The next move may use any bet that was offered since
    /// the previous move.
    /// </summary>
    public JsonArray OfferBets()
    {
        var bets = Terms.Bets;
        Player.OfferedBets = [.. Player.OfferedBets.Union(bets)];
        return Wire.List(bets);
    }
}

/// <summary>A command from a sender who need not be logged in.</summary>
public sealed class Visit
{
    internal Visit(GameApi api, Fields request) => (Api, Request) = (api, request);

    public Fields Request { get; }
    internal GameApi Api { get; }
}
