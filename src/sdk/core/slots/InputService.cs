/*
 * Creates a scene object for the event system at the start if the configuration asks for it, and
 * destroys it when the service ends.
 */
using Pelagon.FilteredLoggerConfigurator;

namespace Pelagon.Input;

[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "inputServiceType", "Pelagon.Input.InputService")]
[ServiceInitializationConfiguration(true)]
public interface IInputService : ICoreService
{
    /// <summary>
    /// Null unless createEventSystem is on and Initialize has run, so callers must check it.
    /// </summary>
    SceneObject? EventSystem { get; }
}

public sealed class InputConfig : ConfigNode
{
    public const string ConfigKey = "inputConfig";

    public bool createEventSystem;

    public override string Key => ConfigKey;
}

[RequiredServices, InitializeAfterServices(typeof(ILoggerConfiguratorService))]
public class InputService : CoreService, IInputService
{
    /// <summary>An empty object without any function: the engine sends taps to the user interface by itself.</summary>
    public SceneObject? EventSystem { get; private set; }

    protected override void Initialize()
    {
        if (Core.Config.GetConfigNode<InputConfig>(InputConfig.ConfigKey).createEventSystem)
            EventSystem = new SceneObject("Event System");
    }

    protected override void Deinitialize() => EventSystem?.Destroy();
}

/// <summary>
/// Adds nothing to InputService, and so behaves the same under a second type name.
/// </summary>
public sealed class DefaultInputModule : InputService;
