using System.Net.Http.Json;
using Gemtide.Server;
using Vexo.Services;

namespace Gemtide.Testing;

/// <summary>
/// The real game with the real server, run frame by frame. It can start only once in a process, so tests use it inside Isolated.Run.
/// </summary>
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
        // With the environment variable WINDOW=1920x1080, any test runs in a window of that size.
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
            // The game downloads the remaining bundles after the popups that follow a login, but only if the server lists such popups.
            // UpdatePopup is listed because it shows nothing while the game is up to date.
            var bundles = WorksAhead ? Edits.AtLogin("UpdatePopup") : Edits.FetchWhenNeeded;
            _options = _options with { EditContent = Edits.KeepPopupsAway + (bundles + _options.EditContent) };
        }

        var isRestart = _start == null && Directory.Exists(Folders.Server);
        StartServer();
        _options = _options with { Port = Server.Address.Port };

        // The server recognises a repeated request by the time at which it was sent. So this game must not send a new request at the same
        // moment as the last request of the previous game.
        if (isRestart && Server.Api.Database.Scalar("SELECT max(sent) FROM replies") is long lastSent)
            Clock.Shift(TimeSpan.FromMilliseconds(Math.Max(0, lastSent + 1 - Clock.GetUtcNow().ToUnixTimeMilliseconds())));

        SocketClient.Received += name => Interlocked.Add(ref _pushesHeard, name == "pong" ? 0 : 1);

        HttpProvider.NoticeDue += (notice, _) => Notices.Add(notice);
        Audio.Started += sound => Heard.Add((sound.Name, sound.Pitch, Time.UnscaledNow));
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += () =>
        {
            Loadings++;

            // Makes the game believe that it has just asked about reminders, so that it doesn't ask again.
            const string LastAsked = ShowAllowNotificationsPopupCommand.LAST_OPEN_NOTIFICATION_POPUP_TIME_KEY;
            if (!AsksForReminders)
                Settings.SetString(LastAsked, $"{Clock.GetUtcNow():yyyy/MM/dd HH:mm:ss}");
        };
    }

    /// <summary>
    /// Whether the game decodes pictures and downloads bundles in advance, as it does for a player. Benchmarks need this, but most tests
    /// don't, and run faster without it.
    /// </summary>
    public static bool WorksAhead { get; set; }

    public GameServer Server => _server ?? throw new InvalidOperationException("The server is stopped.");
    public FaultyNetwork Network { get; } = new();
    public List<ConnectionNotice> Notices { get; } = [];

    /// <summary>Every sound that has started, with the time of its start.</summary>
    public List<(string Name, float Pitch, float At)> Heard { get; } = [];

    /// <summary>The time at which this sound last started.</summary>
    public float TimeOf(string sound) => Heard.Last(heard => heard.Name == sound).At;

    /// <summary>Whether the game asks the player to allow reminders, as the real game does.</summary>
    public bool AsksForReminders { get; set; }

    /// <summary>How often the game has finished loading, at the start and after each relogin.</summary>
    public int Loadings { get; private set; }

    /// <summary>Starts the game and runs it until it has loaded and is connected to the server.</summary>
    /// <param name="player">Changes the player on the server before the game logs in.</param>
    /// <param name="home">The player's folder. A second process with the same folder stands for a restart of the game.</param>
    /// <param name="raids">Lets attack and steal packs drop, and lets made-up players raid the player, as in the real game.</param>
    public static PlayedGame Start(
        Action<PlayerState>? player = null, string? home = null, Func<ServerOptions, ServerOptions>? server = null, bool raids = false)
    {
        var game = Launch(player, home, server, raids);
        game.UntilLoaded();
        return game;
    }

    /// <summary>Like <see cref="Start"/>, but with all popups that open by themselves in the real game.</summary>
    public static PlayedGame StartWithPopups(Action<PlayerState> player)
    {
        _showsPopups = true;
        return Start(player);
    }

    /// <summary>Prepares the game, but doesn't run its first frame, so that a test can watch or disturb the start itself.</summary>
    /// <param name="consent">
    /// The player's answer to the question about tracking. If it is null, the question stays open and covers the screen.
    /// </param>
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

        // Waits in real time until the server knows the socket. If frames ran meanwhile, the game time would depend on how busy the machine
        // is.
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

    /// <summary>A copy of what the server has stored about the player for one feature.</summary>
    public T State<T>() where T : class => Server.ReadPlayer().State<T>();

    public void StopServer()
    {
        if (_server is { } server)
            Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        (_server, _pushesHeard) = (null, 0);
    }

    /// <summary>Starts the server. After StopServer, it has the same address and the same players.</summary>
    public void StartServer() => _server ??= Task.Run(() => GameServer.StartAsync(_options)).Result;

    /// <summary>Allows errors in the log that contain one of these texts. Any other error makes the test fail.</summary>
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
        // Stops the server before looking for errors, because it logs a failure only after it has sent its answer.
        StopServer();
        NoteUnexpectedErrors();
        base.Dispose();
    }

    protected override string? Obstacle =>
        Vexo.UI.PopupManager.Instance.CurrentPopup is { } popup ? $" (the popup {popup.popupName} is open)" : null;

    // Also waits for the messages that the server has pushed over the socket, so that they take no game time. It doesn't wait for messages
    // that were lost when the socket closed.
    public override void WaitForRealWork()
    {
        base.WaitForRealWork();
        if (_server?.PushesSent is { } sent && Volatile.Read(ref _pushesHeard) < sent)
            WaitForPushes(sent);
    }

    // This is a method of its own, because in its caller the lambda would allocate memory in every frame.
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
