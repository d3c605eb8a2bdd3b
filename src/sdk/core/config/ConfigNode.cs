using System.Runtime.Serialization;

namespace Pelagon;

[FormerlyKnownAs("Pelagon.Data.IExternalUpdateController")]
public interface IExternalUpdateController
{
    bool WantsExternalUpdates { get; }
}

[FormerlyKnownAs("Pelagon.Data.IExternalUpdateNotifier")]
public interface IExternalUpdateNotifier
{
    void UpdatedExternally();
}

public interface IContainerUpdateWatcher
{
    void OwnerContainerUpdated();
}

public interface IPropertyTreeUpdateWatcher
{
    void OwnerPropertyTreeUpdated();
}

/// <summary>
/// An object that is filled from the configuration. The names of its public fields are the keys. A field whose key is missing keeps its
/// default value.
/// </summary>
public abstract class PatchableRecord : IExternalUpdateController, IExternalUpdateNotifier
{
    /// <summary>Raised after a patch has changed the fields.</summary>
    public event Action? UpdatedExternally;

    public virtual bool WantsExternalUpdates => true;

    void IExternalUpdateNotifier.UpdatedExternally()
    {
        OnContentExternallyUpdated();
        UpdatedExternally?.Invoke();
    }

    protected virtual void OnContentExternallyUpdated() { }
}

/// <summary>A part of the configuration that is stored under its own Key.</summary>
public abstract class ConfigNode : PatchableRecord, IDeserializationCallback, IContainerUpdateWatcher
{
    public bool useThisConfig = true;
    public bool isUpToDateWithConfig = true;

    public abstract string Key { get; }

    public virtual void OnWillSerialize() { }

    public virtual void OnDeserialization(object? sender) { }

    public virtual bool IsValid() => true;

    /// <summary>Corrects invalid fields. Returns true if anything was changed.</summary>
    public virtual bool Validate() => false;

    void IContainerUpdateWatcher.OwnerContainerUpdated() => OnOwnerContainerUpdated();

    protected virtual void OnOwnerContainerUpdated() { }
}

/// <summary>A part of the configuration. Its key is the full name of its class, followed by the name of the assembly.</summary>
public abstract class JsonConfigNode : PatchableRecord
{
    public static string GetConfigKey(Type type) => ReflectionUtility.StripAssemblyFullyQualifiedTypeName(type.AssemblyQualifiedName!);
}

public abstract class ConfigNodeExtension
{
    public abstract Type ExtendedType { get; }

    public abstract void MergeTo(ConfigNode node);
}
