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

// Windows starts a program out of a packed folder, and then takes only the program itself out.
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

// The game that has the folder may be closing, or starting and not listen yet.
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

// The runtime notes what it must compile during a start, and at the next one compiles that ahead on another core.
ProfileOptimization.SetProfileRoot(Folders.Home);
ProfileOptimization.StartProfile("start.profile");

GameStart.WarmUp();

// Any earlier, the server would slow the loading of the game's types; any later, the login would wait for it.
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

// Nothing serves the main thread's queue any more.
SynchronizationContext.SetSynchronizationContext(null);
if (builtIn is { IsCompletedSuccessfully: true })
    await builtIn.Result.DisposeAsync();
return address.IsFaulted ? 1 : 0;

// Two games on one folder would write over each other's files. The system lifts the lock however the process ends.
FileStream? LockFolder(out Exception? refusal)
{
    refusal = null;
    try
    {
        Folders.Home = options.Data ?? Folders.Home;

        // A shell completes a folder's name with a slash. Both ways of writing it must lead to the same running game.
        Folders.Home = Path.TrimEndingDirectorySeparator(Directory.CreateDirectory(Folders.Home).FullName);
        return new FileStream(Path.Combine(Folders.Home, "lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
    }
    catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
    {
        refusal = failure;
        return null;
    }
}

// The numbers are Windows', Linux's and macOS's.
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
