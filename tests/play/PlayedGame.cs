using System.Net.Http.Json;
using Gemtide.Server;
using Vexo.Services;

namespace Gemtide.Testing;

/// <summary>The real game against the real server, stepped by hand. It can start once in a process: use it inside Isolated.Run.</summary>
public sealed partial class PlayedGame : TestHost
{
    static DateTime? _start;
    static bool _showsPopups;

    readonly ServerOptions _options;
    readonly List<string> _expectedErrors = [];
    GameServer? _server;
    int _pushesHeard;

    PlayedGame(string? home, Func<ServerOptions, ServerOptions>? server, bool raids) : base(home: home, clock: new ManualClock(_start))
    {
        // Any test can be watched in another window, as WINDOW=1920x1080.
        if (Environment.GetEnvironmentVariable("WINDOW")?.Split('x') is [var width, var height])
            Display.ResizeWindow(int.Parse(width), int.Parse(height));

        if (!WorksAhead)
            DecodeOnlyWhatIsDrawn();

        var options = new ServerOptions
        {
            DataFolder = Folders.Server,
            ContentFolder = Folders.Shipped,
            Time = Clock,
            Seed = 1,
            OnFailure = failure => Engine.Log.Exception(failure, "in the server"),
        };
        _options = server?.Invoke(options) ?? options;
        if (!raids)
            _options = _options with { EditContent = Peace.Keep + _options.EditContent };
        if (!_showsPopups)
        {
            // The end of the login's popups has all bundles fetched. This one doesn't show.
            var bundles = WorksAhead ? Edits.AtLogin("UpdatePopup") : Edits.FetchWhenNeeded;
            _options = _options with { EditContent = Edits.KeepPopupsAway + (bundles + _options.EditContent) };
        }

        var isRestart = _start == null && Directory.Exists(Folders.Server);
        StartServer();
        _options = _options with { Port = Server.Address.Port };

        // The server would take a request for a copy of an earlier game's if both were sent at the same moment.
        if (isRestart && Server.Api.Database.Scalar("SELECT max(sent) FROM replies") is long lastSent)
            Clock.Shift(TimeSpan.FromMilliseconds(Math.Max(0, lastSent + 1 - Clock.GetUtcNow().ToUnixTimeMilliseconds())));

        SocketClient.Received += name => Interlocked.Add(ref _pushesHeard, name == "pong" ? 0 : 1);

        HttpProvider.NoticeDue += (notice, _) => Notices.Add(notice);
        Audio.Started += sound => Heard.Add((sound.Name, sound.Pitch, Time.UnscaledNow));
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += () =>
        {
            Loadings++;

            // As if he had just been asked.
            const string LastAsked = ShowAllowNotificationsPopupCommand.LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY;
            if (!AsksForReminders)
                Settings.SetString(LastAsked, $"{Clock.GetUtcNow():yyyy/MM/dd HH:mm:ss}");
        };
    }

    /// <summary>
    /// Decodes pictures and fetches bundles ahead, as the real game does. Most tests need next to none of them, but a benchmark measures
    /// that too.
    /// </summary>
    public static bool WorksAhead { get; set; }

    public GameServer Server => _server ?? throw new InvalidOperationException("The server is stopped.");
    public FaultyNetwork Network { get; } = new();
    public List<ConnectionNotice> Notices { get; } = [];

    /// <summary>Every sound that has begun, and when.</summary>
    public List<(string Name, float Pitch, float At)> Heard { get; } = [];

    /// <summary>When the sound has last begun.</summary>
    public float TimeOf(string sound) => Heard.Last(heard => heard.Name == sound).At;

    /// <summary>Lets the question about reminders come up, as in the real game.</summary>
    public bool AsksForReminders { get; set; }

    /// <summary>How often the loader has ended.</summary>
    public int Loadings { get; private set; }

    /// <summary>Plays until the loader is gone and the socket is up.</summary>
    /// <param name="player">Changes the player on the server before the game logs in.</param>
    /// <param name="home">The player's folder; the same one in a second process is a restart.</param>
    /// <param name="raids">Lets raid packs drop and captains raid the player, as in the real game.</param>
    public static PlayedGame Start(
        Action<PlayerState>? player = null, string? home = null, Func<ServerOptions, ServerOptions>? server = null, bool raids = false)
    {
        var game = Launch(player, home, server, raids);
        game.UntilLoaded();
        return game;
    }

    /// <summary>As <see cref="Start"/>, with all popups that come by themselves in the real game.</summary>
    public static PlayedGame StartWithPopups(Action<PlayerState> player)
    {
        _showsPopups = true;
        return Start(player);
    }

    /// <summary>Stops before the first frame and the first request, so that the start itself can be watched or disturbed.</summary>
    /// <param name="consent">Null leaves the question open, which takes every tap.</param>
    public static PlayedGame Launch(
        Action<PlayerState>? player = null, string? home = null, Func<ServerOptions, ServerOptions>? server = null, bool raids = false,
        string? level = null, bool? consent = true)
    {
        if (!Isolated.IsChild)
            throw new InvalidOperationException("The game's singletons are never reset: wrap the test in Isolated.Run.");

        var game = new PlayedGame(home, server, raids);
        if (player != null)
            game.SetUp(player);

        Pelagon.StandIns.LocalConsent.Answer ??= consent;
        var address = new TaskCompletionSource<Uri>();
        MainThread.Post(() => address.SetResult(game.Server.Address));
        GameStart.Run(address.Task, level);
        return game;
    }

    public void UntilLoaded(float seconds = 60)
    {
        Until(() => Loadings > 0 && GameManager.IsConnected() && Shown("start/loader") == null, seconds);
        Until(() => SocketProvider.isConnected);

        // No frame waits for the server to hear the announcement, so stepping on would let the machine's load decide the game's time.
        if (!SpinWait.SpinUntil(() => Server.IsConnected(), TimeSpan.FromMinutes(1)))
            throw new TimeoutException("The server never heard of the player's socket.");
    }

    public void DownloadAll()
    {
        new Vexo.Assets.AssetBundlesRemainingDownloader().Init();
        UntilAllIsDownloaded();
    }

    public void UntilAllIsDownloaded() =>
        Until(() => Log.Any(line => line.Contains("Finished downloading all remaining bundles")), seconds: 600);

    public SceneObject Shows(string name, float seconds = 30)
    {
        Until(() => Shown(name) != null, seconds, $"\"{name}\" is shown");
        return Find(name);
    }

    public void UntilGone(string name, float seconds = 30) => Until(() => Shown(name) == null, seconds, $"\"{name}\" is gone");

    public string TextOf(string name) => Find(name).Get<Label>()!.Text;

    public bool ShowsText(string piece) =>
        Scene.FindAll<Label>().Any(label => label.Object.ActiveInHierarchy && label.Text.Contains(piece));

    /// <summary>A copy of what the server keeps of a feature.</summary>
    public T State<T>() where T : class => Server.ReadPlayer().State<T>();

    public void StopServer()
    {
        if (_server is { } server)
            Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        (_server, _pushesHeard) = (null, 0);
    }

    /// <summary>Comes back on the same address, with the same players.</summary>
    public void StartServer() => _server ??= Task.Run(() => GameServer.StartAsync(_options)).Result;

    /// <summary>Errors in the log fail the test, but for those that hold one of these texts.</summary>
    public void Expect(params string[] errors) => _expectedErrors.AddRange(errors);

    public override void ForgetRecords()
    {
        NoteUnexpectedErrors();
        base.ForgetRecords();
        Network.Requests.Clear();
        Heard.Clear();
    }

    public override void Dispose()
    {
        // The server tells of a failure only after its answer.
        StopServer();
        NoteUnexpectedErrors();
        base.Dispose();
    }

    protected override string? Obstacle =>
        Vexo.UI.PopupManager.Instance.CurrentPopup is { } popup ? $" (the popup {popup.popupName} is open)" : null;

    // The server counts a push before it answers, so a push takes no game time either. One that a closing socket lost is written off.
    public override void WaitForRealWork()
    {
        base.WaitForRealWork();
        if (_server?.PushesSent is { } sent && Volatile.Read(ref _pushesHeard) < sent)
            WaitForPushes(sent);
    }

    // Apart from its caller, where the closure would be made in every frame.
    void WaitForPushes(int sent)
    {
        if (!SocketProvider.isConnected || !SpinWait.SpinUntil(() => Volatile.Read(ref _pushesHeard) >= sent, TimeSpan.FromSeconds(3)))
            _pushesHeard = sent;
    }

    void NoteUnexpectedErrors() => Isolated.Unexpected.AddRange(Errors.Where(error => !_expectedErrors.Exists(error.Contains)).Distinct());

    void SetUp(Action<PlayerState> player)
    {
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        var guest = new { mobileGuest = new { uid = Device.Id } };
        Task.Run(() => http.PostAsJsonAsync(new Uri(Server.Address, HttpAPICommands.LOGIN_AS_GUEST), guest)).Wait();
        Server.ChangePlayer(player);
    }
}
