using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Gemtide.Server;

/// <summary>Runs the features' commands one at a time, each in a transaction. Answers and pushes leave only after the commit.</summary>
sealed class GameApi : IDisposable
{
    const int MostWaitingPushes = 100;

    readonly AnswerStore _answers;
    readonly SocketHub _sockets;
    readonly Func<Uri> _address;
    readonly HashSet<(long Player, string State)> _reportedUnreadable = [];
    bool _isDisposed;

    public GameApi(ServerOptions options, ContentFiles content, SocketHub sockets, Func<Uri> address)
    {
        Options = options;
        _sockets = sockets;
        _address = address;
        Random = options.Seed is { } seed ? new Random(seed) : new Random();
        Map = new FeatureMap(Features.Create(content, Tuning.Load(content)));
        Backup = new Backup(options);

        // The serializer is slow when it meets a type for the first time. So each type of state is written and read once while the database
        // opens.
        var learning = Task.Run(() => Parallel.ForEach(Map.States, kind => kind.Prepare()));
        Database = Backup.OpenDatabase(Map.Tables);
        _answers = new AnswerStore(Database);
        Players = new PlayerStore(Database);
        learning.Wait();
    }

    public ServerOptions Options { get; }
    public FeatureMap Map { get; }
    public Backup Backup { get; }
    public Database Database { get; }
    public PlayerStore Players { get; }
    public Random Random { get; }
    public Uri Address => _address();
    public DateTime Now => Options.Time.GetUtcNow().UtcDateTime;

    /// <param name="player">The id of the player who sends the request, if the caller already knows it.</param>
    public string Answer(string path, Fields request, long? player = null)
    {
        // Open commands are those that need no login. The client waits for a dozen of their answers at its start, so these answers don't
        // wait for the disk.
        var open = Map.OpenCommands.GetValueOrDefault(path);
        string answer;
        try
        {
            answer = Database.InTransaction(() => Refusable(() =>
            {
                if (open != null)
                    return open(new Visit(this, request)).ToJsonString();

                var command = Map.Commands.GetValueOrDefault(path) ?? throw new Refusal($"Unknown command '{path}'.");
                var id = player ?? Players.Identify(request) ?? throw new Refusal("Unknown sender.", RefusalCode.UnknownSender);

                // A refusal is stored like any other answer. If the client repeats the request, it is refused again, even if it would be
                // allowed by now.
                return _answers.Once(id, path, request, Now, () => Refusable(() => Run(id, request, call =>
                {
                    call.IsLogin = path == UserRecord.LoginPath || call.Player.IsLoggingIn;
                    call.Tell(new TimePassed());
                    return command(call).ToJsonString();
                })));
            }), waitsForDisk: open == null);
        }
        catch (SqliteException failure) when (!Database.MeansDamage(failure))
        {
            throw new ClosedFolder(Options.DataFolder, failure);
        }

        Backup.WriteWhenDue();
        return answer;
    }

    public void Hear(SocketConnection socket, string name, Fields data)
    {
        if (name == "ping")
            socket.Emit("pong");
        if (Players.Identify(data) is not { } id)
            return;

        if (name == "socket_connect")
            Change(id, _ => socket.PlayerId = id);
        else if (name == "log_engine_error")
            Answer("player/log_debug", data);
    }

    /// <summary>
    /// Changes a player outside of a command. A command first tells the features that time has passed; this method doesn't.
    /// </summary>
    public void Change(long id, Action<Call> change) => Database.InTransaction(() => Run(id, default, call =>
    {
        change(call);
        return "";
    }));

    public PlayerState Read(long id) => Database.InTransaction(() => Open(id, default).Player);

    public void Dispose()
    {
        if (_isDisposed)
            return;
        _isDisposed = true;
        Backup.WriteNow(Database);
        Database.Dispose();
    }

    string Refusable(Func<string> work)
    {
        try
        {
            return Database.InTransaction(work);
        }
        catch (Refusal refusal)
        {
            return refusal.ToAnswer();
        }
    }

    string Run(long id, Fields request, Func<Call, string> work)
    {
        var call = Open(id, request);
        var answer = work(call);
        call.Tell(new CommandDone());
        call.PushRewards();
        Store(call.Player);
        return answer;
    }

    Call Open(long id, Fields request)
    {
        var player = Players.Load(id);
        var call = new Call(this, player, request);
        foreach (var kind in Map.States)
        {
            try
            {
                if (player.Features.TryGetValue(kind.Name, out var stored))
                    player.States[kind.Type] = kind.Read(stored);
            }
            catch (JsonException fault)
            {
                // The unreadable state stays stored as it is, and the game goes on without the feature that the state belongs to.
                player.Unreadable.Add(kind.Feature);
                if (_reportedUnreadable.Add((id, kind.Name)))
                    Options.OnFailure(new InvalidDataException($"The state \"{kind.Name}\" of player {id} can't be read.", fault));
            }
        }
        foreach (var kind in Map.States.Where(kind => !player.Features.ContainsKey(kind.Name)))
            player.States[kind.Type] = kind.Create(call);
        return call;
    }

    // Pushes are stored only while the client isn't connected. If all were stored, every move would need a second commit to remove its
    // pushes again.
    void Store(PlayerState player)
    {
        var pushes = player.Outbox;
        if (pushes.Count > 0 && _sockets.IsConnected(player.Id))
        {
            player.Outbox = [];
            Database.AfterCommit(() => pushes.ForEach(push => _sockets.Push(player.Id, push)));
        }
        else
        {
            pushes.RemoveRange(0, Math.Max(0, pushes.Count - MostWaitingPushes));
        }

        foreach (var kind in Map.States)
        {
            if (player.States.TryGetValue(kind.Type, out var state))
                player.Features[kind.Name] = kind.Write(state);
        }
        Players.Save(player);
    }
}
