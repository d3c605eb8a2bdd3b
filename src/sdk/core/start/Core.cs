using Pelagon.Assets;
using Pelagon.Engine;
using Pelagon.FilteredLoggerConfigurator;
using Pelagon.Initialization;
using Pelagon.Input;
using Pelagon.Plugins;

namespace Pelagon;

/// <summary>Starts and stops all services of the SDK, and gives access to them. Nothing starts before Initialize is called.</summary>
public static class Core
{
    static readonly CoreInitializer Initializer = new(typeof(Core), ReflectionUtility.GetAllTypes());
    static SceneObject? _scene;

    public static event Action? WillInitialize;
    public static event Action? InitializationSucceeded;
    public static event Action? InitializationFailed;
    public static event Action? WillDeinitialize;
    public static event Action? Deinitialized;

    /// <summary>Null until the SDK begins to start, and again after it has stopped.</summary>
    public static Config Config { get; set; } = null!;
    public static IRemoteConfigHandler? RemoteConfigHandler { get; set; }
    public static IActivityService? Activity { get; set; }
    public static IAdvertsService? Adverts { get; set; }
    public static IAssetsService? Assets { get; set; }
    public static IAudioService? Audio { get; set; }
    public static IDataService? Data { get; set; }
    public static IInputService? Input { get; set; }
    public static ILocalizationService? Localization { get; set; }
    public static ILocalizationService? Locale => Localization;
    public static ILoggerConfiguratorService? LoggerConfigurator { get; set; }
    public static ISceneComponentHostService? SceneComponentHost { get; set; }
    public static IPluginsService? Plugins { get; set; }
    public static IStateService? States { get; set; }
    public static IStoreService? Store { get; set; }
    public static IUIService? UI { get; set; }

    /// <summary><see cref="Deinitialize"/> destroys the children of this object.</summary>
    public static SceneObject Scene => _scene ? _scene : _scene = new SceneObject(nameof(Core));

    public static bool IsInitialized => Initializer.IsInitialized;
    public static bool IsInitializing => Initializer.IsInitializing;
    public static bool IsDeinitializing { get; private set; }
    public static bool IsShuttingDown { get; private set; }

    /// <summary>Called by the app. Starts the SDK, unless initializeCoreAutomatically is off in the configuration.</summary>
    public static void InitializeAutomatically()
    {
        Log.Build();
        if (Initializer.ServicesFacadeConfigNode.initializeCoreAutomatically)
            Initialize();
    }

    public static void Initialize(Action<bool>? callback = null)
    {
        if (IsInitialized || IsInitializing)
            return;
        Log.Build();
        Guarded.Each(WillInitialize);
        Initializer.Initialize(succeeded =>
        {
            if (succeeded)
                States?.StartUp();
            Guarded.Each(succeeded ? InitializationSucceeded : InitializationFailed);
            callback?.Invoke(succeeded);
        });
    }

    public static void Deinitialize(Action? callback = null)
    {
        BeginToStop();
        if (States is { } states)
            states.ShutDown(Stop);
        else
            Stop();

        void Stop()
        {
            foreach (var child in _scene ? _scene.Transform.Children : [])
                child.Destroy();
            StopServices(clearServiceInstances: true, callback);
        }
    }

    public static void ShutDown(bool clearServiceInstances, Action? callback = null)
    {
        IsShuttingDown = true;
        BeginToStop();
        StopServices(clearServiceInstances, callback);
    }

    /// <summary>Returns the first service of type <typeparamref name="T"/>, or null. The service may not have started yet.</summary>
    public static T? GetService<T>() where T : class => Initializer.GetService<T>();

    public static T? GetModule<T>() where T : class => GetService<T>();

    public static void RequestBack()
    {
        if (UI?.ProcessBackRequest() != true)
            States?.ProcessBackRequest();
    }

    static void BeginToStop()
    {
        Guarded.Each(WillDeinitialize);
        IsDeinitializing = true;
    }

    static void StopServices(bool clearServiceInstances, Action? callback) => Initializer.Deinitialize(clearServiceInstances, () =>
    {
        IsDeinitializing = IsShuttingDown = false;
        Guarded.Each(Deinitialized);
        callback?.Invoke();
    });
}
