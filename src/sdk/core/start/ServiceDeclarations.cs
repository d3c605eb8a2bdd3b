namespace Pelagon;

/// <summary>Makes an interface a slot of the core. The configuration names its class under a key, or leaves it to the default.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class ServiceTypeKeyAttribute(string typeKey, string defaultType = "") : Attribute
{
    public string TypeKey => typeKey;
    public string DefaultType => defaultType;
}

/// <summary>A class with this interface is known by it to those who depend on it.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class ServiceIdentifyingTypeAttribute : Attribute;

[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface)]
public sealed class ServiceInitializationConfigurationAttribute(bool failCoreInitializationOnServiceInitializationFail = false) : Attribute
{
    public bool FailCoreInitializationOnServiceInitializationFail => failCoreInitializationOnServiceInitializationFail;
}

/// <summary>A service with no such list at all, not even an empty one, waits for every slot of the core.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class ServiceListAttribute(Type[] services) : Attribute
{
    public Type[] Services => services;
}

/// <summary>Each must exist exactly once, and starts first.</summary>
public sealed class RequiredServicesAttribute(params Type[] services) : ServiceListAttribute(services);

/// <summary>Those that exist start first.</summary>
public sealed class InitializeAfterServicesAttribute(params Type[] services) : ServiceListAttribute(services);

public sealed class RequiredModulesAttribute(params Type[] modules) : ServiceListAttribute(modules);

public sealed class InitializeAfterModulesAttribute(params Type[] modules) : ServiceListAttribute(modules);
