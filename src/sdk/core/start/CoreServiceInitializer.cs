using System.Reflection;
using Pelagon.Diagnostics;

namespace Pelagon.Initialization;

/// <summary>
/// Creates, starts and stops one service, and knows which services it depends on. An exception during the start counts as a failed start.
/// An exception during the stop is only logged.
/// </summary>
abstract class CoreServiceInitializer(Type? serviceType, Type serviceIdentifyingType)
{
    PropertyInfo? _corePropertyInfo;
    bool _wasAskedToStart;

    public Type? ServiceType => serviceType;
    public Type ServiceIdentifyingType => serviceIdentifyingType;
    public ICoreServiceBase? ServiceInstance { get; private set; }

    public Type[]? RequiredServices { get; } = Declared<RequiredServicesAttribute, RequiredModulesAttribute>(serviceType);

    public Type[]? InitializeAfterServices { get; } =
        Declared<InitializeAfterServicesAttribute, InitializeAfterModulesAttribute>(serviceType);

    public bool FailsCore => (ServiceType?.GetCustomAttribute<ServiceInitializationConfigurationAttribute>()
        ?? ServiceIdentifyingType.GetCustomAttribute<ServiceInitializationConfigurationAttribute>())
        is { FailCoreInitializationOnServiceInitializationFail: true };

    // A dependency can also be declared with an obsolete interface that extends the service's interface or is extended by it.
    public bool IsMatchingDependency(Type type) => type == ServiceType || type == ServiceIdentifyingType
        || ((type.IsAssignableTo(ServiceIdentifyingType) || type.IsAssignableFrom(ServiceIdentifyingType))
            && type.IsDefined(typeof(ObsoleteAttribute), inherit: false));

    public void CreateServiceInstance(PropertyInfo? slot)
    {
        var instance = ReflectionUtility.CreateInstance(ServiceType);
        ServiceInstance = instance as ICoreServiceBase;
        if (ServiceIdentifyingType.IsInstanceOfType(instance))
        {
            (_corePropertyInfo = slot)?.SetValue(null, instance);
            return;
        }
        Exceptions.Throw(new InvalidOperationException(
            $"'{instance}' is not an implementation of '{ServiceIdentifyingType}'. Invalid 'Services Facade Config'."));
    }

    public void ClearServiceInstance()
    {
        ServiceInstance = null;
        _corePropertyInfo?.SetValue(null, null);
    }

    public Task<bool> InitializeService()
    {
        if (ServiceInstance is not { } service)
            return Task.FromResult(false);
        _wasAskedToStart = true;
        if (service is not IAsyncCoreService later)
        {
            Log.InfoFormat("Will initialize service synchronously: {0}", ServiceIdentifyingType.Name);
            return Task.FromResult(Try(service.Initialize) && service.IsInitialized);
        }
        Log.InfoFormat("Will initialize service asynchronously: {0}", ServiceIdentifyingType.Name);
        var reported = new TaskCompletionSource<bool>();
        later.InitializationSucceeded += () => reported.TrySetResult(true);
        later.InitializationFailed += () => reported.TrySetResult(false);
        if (!Try(service.Initialize))
            reported.TrySetResult(false);
        return reported.Task;
    }

    public Task DeinitializeService()
    {
        if (!_wasAskedToStart || ServiceInstance is not { } service)
            return Task.CompletedTask;
        Log.InfoFormat("Deinitialize service of type '{0}'", ServiceType);
        var reported = new TaskCompletionSource();
        if (service is IAsyncCoreService later)
            later.Deinitialized += () => reported.TrySetResult();
        return Try(service.Deinitialize) && service is IAsyncCoreService ? reported.Task : Task.CompletedTask;
    }

    public override string ToString() => $"{ServiceType?.Name} - {GetType().Name}";

    static Type[]? Declared<TCurrent, TEarlier>(Type? type) where TCurrent : ServiceListAttribute where TEarlier : ServiceListAttribute =>
        type?.GetCustomAttribute<TCurrent>()?.Services ?? type?.GetCustomAttribute<TEarlier>()?.Services;

    static bool Try(Action step) => Guarded.Run(step, static call => call());
}

/// <summary>A service that is started because its class exists, without being named in the configuration.</summary>
sealed class TypeCoreServiceInitializer(Type serviceType) : CoreServiceInitializer(serviceType,
    Array.Find(serviceType.GetInterfaces(), type => type.IsDefined(typeof(ServiceIdentifyingTypeAttribute))) ?? serviceType);

/// <summary>A service whose class can be named in the configuration.</summary>
sealed class TypeConfigurableCoreServiceInitializer(Type serviceIdentifyingType, Config config)
    : CoreServiceInitializer(ResolveServiceType(serviceIdentifyingType, config), serviceIdentifyingType)
{
    static Type? ResolveServiceType(Type slot, Config config)
    {
        var key = slot.GetCustomAttribute<ServiceTypeKeyAttribute>()!;
        if (config.GetProperty(key.TypeKey)?.Value is not { Length: > 0 } name || name == JsonProperty.NullText)
            return ReflectionUtility.GetType(key.DefaultType);
        var type = ReflectionUtility.GetTypeIncludingFormerNames(name);
        if (type is null)
        {
            Log.Error($"The reflected type {name} was not found in Assembly. "
                + "This might have happened because of namespace change. Please verify your 'Services Facade Config'");
        }
        return type;
    }
}
