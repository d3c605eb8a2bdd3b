namespace Pelagon;

/// <summary>Keeps the player waiting while outside work runs. Entries nest; the last exit ends the wait.</summary>
[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "activityModuleType", "Pelagon.ActivityService")]
[ServiceInitializationConfiguration(true)]
public interface IActivityService : ICoreService
{
    bool IsEntered { get; }

    /// <param name="callback">Gets false if entering failed or was cut short.</param>
    void Enter(bool withTransition = true, Action<bool>? callback = null);

    /// <param name="callback">Runs at the last exit; gets false if that failed or was called off.</param>
    void Exit(bool withTransition = true, Action<bool>? callback = null);

    void Enter(Action<bool> callback) => Enter(withTransition: true, callback);

    void Exit(Action<bool> callback) => Exit(withTransition: true, callback);
}

public sealed class ActivityConfig : ConfigNode
{
    public const string ConfigKey = "activityConfig";

    public string activityStateKey = "activity";

    public override string Key => ConfigKey;
}
