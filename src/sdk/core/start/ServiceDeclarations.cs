namespace Pelagon;

/// <summary>
/// Marks the interface of a service whose class can be configured. The configuration names the class under TypeKey; if it doesn't,
/// DefaultType is used.
/// </summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class ServiceTypeKeyAttribute(string typeKey, string defaultType = "") : Attribute
{
    public string TypeKey => typeKey;
    public string DefaultType => defaultType;
}

/// <summary>Marks the interface that stands for a service when other services list it as a dependency.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class ServiceIdentifyingTypeAttribute : Attribute;

[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class ServiceInitializationConfigurationAttribute(bool failCoreInitializationOnServiceInitializationFail = false) : Attribute
{
    public bool FailCoreInitializationOnServiceInitializationFail => failCoreInitializationOnServiceInitializationFail;
}

/// <summary>
/// Lists services that start before the marked one. A service without such an attribute starts after all services whose interface is marked
/// with ServiceTypeKey.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class ServiceListAttribute(Type[] services) : Attribute
{
    public Type[] Services => services;
}

/// <summary>Services that start before the marked one. The SDK can't start unless each of them exists exactly once.</summary>
public sealed class RequiredServicesAttribute(params Type[] services) : ServiceListAttribute(services);

/// <summary>Services that start before the marked one, if they exist.</summary>
public sealed class InitializeAfterServicesAttribute(params Type[] services) : ServiceListAttribute(services);

public sealed class RequiredModulesAttribute(params Type[] modules) : ServiceListAttribute(modules);

public sealed class InitializeAfterModulesAttribute(params Type[] modules) : ServiceListAttribute(modules);
