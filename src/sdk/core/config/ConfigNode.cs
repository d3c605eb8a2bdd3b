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

/// <summary>A record of the configuration. Its public fields are its keys; absent keys keep what the constructor set.</summary>
public abstract class PatchableRecord : IExternalUpdateController, IExternalUpdateNotifier
{
    /// <summary>A patch has changed its fields.</summary>
    public event Action? UpdatedExternally;

    public virtual bool WantsExternalUpdates => true;

    void IExternalUpdateNotifier.UpdatedExternally()
    {
        OnContentExternallyUpdated();
        UpdatedExternally?.Invoke();
    }

    protected virtual void OnContentExternallyUpdated() { }
}

/// <summary>A record under a key of its own choice.</summary>
public abstract class ConfigNode : PatchableRecord, IDeserializationCallback, IContainerUpdateWatcher
{
    public bool useThisConfig = true;
    public bool isUpToDateWithConfig = true;

    public abstract string Key { get; }

    public virtual void OnWillSerialize() { }

    public virtual void OnDeserialization(object? sender) { }

    public virtual bool IsValid() => true;

    /// <summary>Mends the record; true if that changed it.</summary>
    public virtual bool Validate() => false;

    void IContainerUpdateWatcher.OwnerContainerUpdated() => OnOwnerContainerUpdated();

    protected virtual void OnOwnerContainerUpdated() { }
}

/// <summary>A record whose key is the name of its type and assembly.</summary>
public abstract class JsonConfigNode : PatchableRecord
{
    public static string GetConfigKey(Type type) => ReflectionUtility.StripAssemblyFullyQualifiedTypeName(type.AssemblyQualifiedName!);
}

public abstract class ConfigNodeExtension
{
    public abstract Type ExtendedType { get; }

    public abstract void MergeTo(ConfigNode node);
}
