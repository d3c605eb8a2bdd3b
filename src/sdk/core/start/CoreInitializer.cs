using System.Reflection;
using Pelagon.Diagnostics;

namespace Pelagon.Initialization;

/// <summary>
/// Finds the services among the given types, starts them one after another, and stops them in
/// reverse order. They can also be stopped after a failed start.
/// </summary>
/// <param name="coreClassType">
/// The class with static properties for the services. Each property is set when the service of its type is created.
/// </param>
public sealed class CoreInitializer(Type coreClassType, IEnumerable<Type> types)
{
    readonly Type _coreClass = coreClassType ?? throw new ArgumentNullException(nameof(coreClassType));
    readonly PropertyInfo[] _slots = Array.FindAll(
        coreClassType.GetProperties(BindingFlags.Public | BindingFlags.Static), slot => slot.SetMethod is { IsPublic: true });
    List<CoreServiceInitializer> _services = [];
    IRemoteConfigHandler? _remoteConfigHandler;
    bool _hasFailed;

    public bool IsInitialized { get; private set; }
    public bool IsInitializing { get; private set; }
    public bool IsDeinitializing { get; private set; }
    public Config? Config { get; private set; }

    public ServicesFacadeConfigNode ServicesFacadeConfigNode =>
        LoadLocalConfig().GetConfigNode<ServicesFacadeConfigNode>(ServicesFacadeConfigNode.ConfigKey);

    public T? GetService<T>() where T : class
    {
        foreach (var service in _services)
        {
            if (service.ServiceInstance is T found)
                return found;
        }
        return null;
    }

    public void Initialize(Action<bool>? callback)
    {
        if (IsInitialized)
        {
            Log.Warning("Core is already initialized. Cannot initialize it again until it's deinitialized.");
        }
        else if (IsInitializing)
        {
            Log.Warning("Core is in process of initialization. "
                + "Cannot Initialize it again until current initialization process fails or until it's deinitialized.");
        }
        else if (_hasFailed)
        {
            // Stops the services that did start before the failure. The new attempt would otherwise start them a second time.
            Deinitialize(() => Initialize(callback));
        }
        else
        {
            Start(callback);
        }
    }

    public void Deinitialize(Action? callback) => Deinitialize(clearServiceInstances: true, callback);

    public void Deinitialize(bool clearServiceInstances, Action? callback)
    {
        if ((IsInitialized || _hasFailed) && !IsDeinitializing)
        {
            StopServices(clearServiceInstances, callback).Forget();
            return;
        }
        Log.Warning(IsDeinitializing
            ? "Core is being deinitialized. Cannot start another deinitialization process until current one is finished."
            : "Cannot start deinitialization process until Core is initialized.");
        callback?.Invoke();
    }

    Config LoadLocalConfig()
    {
        if (Config != null)
            return Config;
        var slot = SlotOf(typeof(Config)) ?? throw new ArgumentException(
            $"Type '{_coreClass}' does not contain public static Config property and as such is not fit to be treated as 'Core' class.");
        slot.SetValue(null, Config = ConfigTools.LoadConfig());
        return Config;
    }

    PropertyInfo? SlotOf(Type type) => Array.Find(_slots, slot => slot.PropertyType == type);

    void Start(Action<bool>? callback)
    {
        var node = ServicesFacadeConfigNode;
        IsInitializing = true;
        if (SlotOf(typeof(IRemoteConfigHandler)) is { } slot)
        {
            _remoteConfigHandler = ReflectionUtility.CreateInstance(node.remoteConfigHandlerTypeName) as IRemoteConfigHandler;
            slot.SetValue(null, _remoteConfigHandler);
        }
        if (_remoteConfigHandler is { IsAwaitable: true } && node.waitForRemoteConfig)
        {
            _remoteConfigHandler.Initialize(() => InitializeServices(callback));
            return;
        }
        _remoteConfigHandler?.Initialize(null);
        InitializeServices(callback);
        if (!ConfigTools.IsHashValid)
            Core.Plugins?.Tracking.SendEvent("core_config_hash_mismatch");
    }

    void InitializeServices(Action<bool>? callback)
    {
        // _hasFailed stays true if this method returns or throws an exception before all services have been created.
        _hasFailed = true;
        Exceptions.Initialize(LoadLocalConfig().GetPropertyTree(DiagnosticsConfig.ConfigKey));
        var order = new ServiceOrder(types, LoadLocalConfig());
        _services = order.Sort();
        if (!order.CanInitialize)
        {
            callback?.Invoke(false);
            return;
        }
        foreach (var service in _services)
            service.CreateServiceInstance(SlotOf(service.ServiceIdentifyingType));
        _hasFailed = false;
        StartInOrder(callback).Forget();
    }

    async Task StartInOrder(Action<bool>? callback)
    {
        var succeeded = true;
        foreach (var service in _services)
        {
            var started = await service.InitializeService();
            Log.InfoFormat("Initialize service of type '{0}'", service.ServiceType);
            var name = service.ServiceType!.FullName!;
            if (started || !service.FailsCore || ServicesFacadeConfigNode.ignoredInitializationFailureTypes?.Contains(name) == true)
                continue;
            Log.Error($"Core initialization failed. Service that failed to initialize is '{name}'");
            succeeded = false;
            break;
        }
        Log.Info($"'{_coreClass.Name}' initialization finished with {(succeeded ? "success" : "failure")}.");
        (IsInitialized, _hasFailed, IsInitializing) = (succeeded, !succeeded, false);
        callback?.Invoke(succeeded);
    }

    async Task StopServices(bool clearServiceInstances, Action? callback)
    {
        IsDeinitializing = true;
        Log.Info($"Deinitializing Core class of type '{_coreClass}'");
        foreach (var service in Enumerable.Reverse(_services))
            await service.DeinitializeService();
        if (_remoteConfigHandler != null)
        {
            var stopped = new TaskCompletionSource();
            _remoteConfigHandler.Deinitialize(stopped.SetResult);
            await stopped.Task;
            SlotOf(typeof(IRemoteConfigHandler))!.SetValue(null, _remoteConfigHandler = null);
        }
        if (clearServiceInstances)
            _services.ForEach(service => service.ClearServiceInstance());
        Exceptions.Deinitialize();
        Config?.ClearWeakReferences();
        SlotOf(typeof(Config))!.SetValue(null, Config = null);
        _services = [];
        IsInitialized = IsInitializing = IsDeinitializing = _hasFailed = false;
        callback?.Invoke();
    }
}
