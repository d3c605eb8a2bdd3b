using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>Every command of the client, by path. Each runs in one transaction, committed before it is answered.</summary>
internal sealed class GameApi : IDisposable
{
    public const string MovePath = "match_three_game/move";

    private readonly PlayerBackup backup;
    private readonly Database database;
    private readonly Login login;
    private readonly MoveRefill refill;
    private readonly AnswerStore answers;
    private readonly Dictionary<string, Func<Fields, JsonObject>> beforeLogin;
    private readonly Dictionary<string, Command> commands;
    private bool isDisposed;

    public GameApi(ServerOptions options, SocketHub sockets, Func<Uri> address)
    {
        var tuning = Tuning.Load(options.ContentFolder);
        var random = options.Seed is { } seed ? new Random(seed) : new Random();
        backup = new PlayerBackup(options);
        database = backup.OpenDatabase();
        answers = new AnswerStore(database);
        refill = new MoveRefill(tuning.Game.Moves, options.Time);
        Players = new PlayerStore(database);
        Rewards = new Rewards(Players, sockets, tuning.Game.Moves);
        Reports = new ClientReports(database, options.Time);
        var play = new BoardPlay(tuning, new Dealer(tuning.Rules, tuning.Game.Board, random), refill);
        var claws = new Claws(tuning.Game.ClawPrizes, Rewards, random);
        var user = new UserRecord(tuning, refill);
        login = new Login(Players, () => play.WithNewBoard(tuning.Game.NewPlayer.Create(options.Time)), address);

        beforeLogin = new()
        {
            ["login/login_as_guest"] = login.AsGuest,
            ["player/log_debug_before_login"] = request => Reports.AddLogLine(null, request),
            ["player/client_events_by_mobile_uuid"] = request => Reports.AddEvents(null, request),
        };
        commands = new()
        {
            ["login/finish_login"] = new((player, _) => user.FinishLogin(player)),
            ["player/enabled_features_by_level"] = new((player, _) => user.FeaturesByLevel(player)),
            ["player/log_debug"] = new((player, request) => Reports.AddLogLine(player.Id, request)),
            ["player/client_events"] = new((player, request) => Reports.AddEvents(player.Id, request)),
            ["popup/get_sales"] = new((_, request) => Sales.For(request)),
            ["match_three_game/get_board"] = new((player, _) => play.GetBoard(player)),
            ["match_three_game/set_board"] = new(play.SetBoard),
            ["match_three_game/reset_board"] = new((player, _) => play.ResetBoard(player)),
            [MovePath] = new(play.Move, OnceOnly: true),
            ["match_three_game/update_moves"] = new((player, _) => refill.Collect(player), OnceOnly: true),
            ["match_three_game/collect_claw"] = new((player, _) => claws.Collect(player), OnceOnly: true),
        };
    }

    public PlayerStore Players { get; }
    public Rewards Rewards { get; }
    public ClientReports Reports { get; }

    public string Answer(string path, Fields request)
    {
        try
        {
            if (beforeLogin.TryGetValue(path, out var answer))
                return database.InTransaction(() => answer(request)).ToJsonString();

            var command = commands.GetValueOrDefault(path) ?? throw new Refusal($"Unknown command '{path}'.");
            var id = login.Identify(request) ?? throw new Refusal("Unknown sender.");
            var text = database.InTransaction(() =>
                command.OnceOnly ? answers.Once(id, path, request, () => Run(command, id, request)) : Run(command, id, request));
            Rewards.Deliver(id);
            backup.WriteWhenDue(database);
            return text;
        }
        catch (Refusal refusal)
        {
            return refusal.ToAnswer();
        }
    }

    public void Hear(SocketConnection socket, string name, Fields data)
    {
        if (name == "ping")
            socket.Emit("pong");
        if (login.Identify(data) is not { } id)
            return;

        if (name == "socket_connect")
        {
            socket.PlayerId = id;
            Rewards.Deliver(id);
        }
        else if (name == "log_engine_error")
        {
            Reports.AddLogLine(id, data);
        }
    }

    public void Change(long id, Action<PlayerState> change)
    {
        Players.Change(id, player =>
        {
            change(player);
            refill.Schedule(player);
        });
        Rewards.Deliver(id);
    }

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        backup.Write(database);
        database.Dispose();
    }

    // A refusal is an answer like any other, so that a late copy of a refused move is refused too.
    private string Run(Command command, long id, Fields request)
    {
        try
        {
            var player = Players.Load(id);
            var answer = command.Run(player, request);
            refill.Schedule(player);
            Players.Save(player);
            return answer.ToJsonString();
        }
        catch (Refusal refusal)
        {
            return refusal.ToAnswer();
        }
    }

    private sealed record Command(Func<PlayerState, Fields, JsonObject> Run, bool OnceOnly = false);
}
