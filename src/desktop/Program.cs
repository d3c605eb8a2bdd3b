using System.Diagnostics;
using System.Runtime;
using Gemtide.Desktop;
using Gemtide.Engine;
using Gemtide.Server;
using Vexo.Analytics;
using Vexo.App;

if (args.Contains("--help") || args.Contains("-h"))
{
    Console.WriteLine(Options.Usage);
    return 0;
}

// When the game is started inside a zip file, Windows unpacks only the program, not the content folder beside it.
if (!Directory.Exists(Folders.Shipped))
{
    Complaint.Show("Parts of the game are missing. Unpack its whole folder, and start it there.");
    return 1;
}

Options options;
try
{
    options = Options.Parse(args);
}
catch (FormatException mistake)
{
    Complaint.Show($"{mistake.Message}\n\n{Options.Usage}");
    return 2;
}

Device.IsDebugBuild = options.Debug;
var waiting = Stopwatch.StartNew();
FileStream? folder;
Exception? refusal;

// If another running game has locked the player's folder, it may be closing, or may still be starting and not answer yet. So the loop keeps
// trying for a while.
while ((folder = LockFolder(out refusal)) is null && IsInUse(refusal!) && waiting.Elapsed < RunningGame.Patience)
{
    if (!RunningGame.TryCall(options.FitRunningGame ? options.Link : null))
        continue;
    if (options.FitRunningGame)
        return 0;
    break;
}

using var folderLock = folder;
if (folderLock is null)
{
    Complaint.Show(IsInUse(refusal!)
        ? $"Is Gemtide already running? It needs {Folders.Home} for itself."
        : $"Gemtide can't keep your game in {Folders.Home}: {refusal!.Message}");
    return 1;
}

// The runtime records which methods it compiles during this start. At the next start it compiles them early, on another core.
ProfileOptimization.SetProfileRoot(Folders.Home);
ProfileOptimization.StartProfile("start.profile");

GameStart.WarmUp();

// The server starts once the game's types are loaded. An earlier start would slow down their loading, and a later one would delay the
// login.
var typesLoaded = Task.Run(() => Types.All);
var builtIn = options.Server is null ? typesLoaded.ContinueWith(_ => StartServer(), TaskScheduler.Default).Unwrap() : null;
var address = builtIn is null ? Task.FromResult(options.Server!) : Task.Run(ListeningAddress);
var canDraw = Window.Run(Device.AppName, () =>
{
    VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddOnce(() =>
    {
        Log.Milestone($"Loaded after {Device.SecondsSinceProcessStart:0.00} s");
        RunningGame.Listen(LocalLinks.Open).Forget();
    });
    VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(() => Task.Run(() => ProfileOptimization.StartProfile(null)).Forget());
    GameStart.Run(address, options.Level);
    if (options.Link != null)
        LocalLinks.Open(options.Link);
});
if (!canDraw)
    return 1;

// Without this call, the code after the next "await" would wait in the main thread's queue, which nothing runs once the window is closed.
SynchronizationContext.SetSynchronizationContext(null);
if (builtIn is { IsCompletedSuccessfully: true })
    await builtIn.Result.DisposeAsync();
return address.IsFaulted ? 1 : 0;

// Locks the player's folder, because two games would overwrite each other's files. The system releases the lock when the process ends.
FileStream? LockFolder(out Exception? refusal)
{
    refusal = null;
    try
    {
        Folders.Home = options.Data ?? Folders.Home;

        // A newly started game finds the running one by the path in Folders.Home. So the path must be the same whether or not the player
        // has typed a slash at its end.
        Folders.Home = Path.TrimEndingDirectorySeparator(Directory.CreateDirectory(Folders.Home).FullName);
        return new FileStream(Path.Combine(Folders.Home, "lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
    }
    catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
    {
        refusal = failure;
        return null;
    }
}

// The error codes for a file that another process has locked, on Windows, Linux and macOS.
static bool IsInUse(Exception refusal) => refusal is IOException { HResult: unchecked((int)0x80070020) or 11 or 35 };

Task<GameServer> StartServer() => GameServer.StartAsync(new ServerOptions
{
    DataFolder = Folders.Server,
    ContentFolder = Folders.Shipped,
    NewPlayersGetTutorial = options.Tutorial,
    AllAreDevelopers = Device.IsDebugBuild,
    OnFailure = failure => Log.Exception(failure, "in the built-in server"),
});

async Task<Uri> ListeningAddress()
{
    try
    {
        return (await builtIn).Address;
    }
    catch (Exception failure)
    {
        Complaint.Show($"The built-in server could not start: {failure.Message}");
        Device.Quit();
        throw;
    }
}
