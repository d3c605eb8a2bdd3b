namespace Pelagon;

/// <summary>Makes the player wait while the app is busy. Every Enter needs its own Exit; the last Exit ends the wait.</summary>
[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "activityModuleType", "Pelagon.ActivityService")]
[ServiceInitializationConfiguration(true)]
public interface IActivityService : ICoreService
{
    bool IsEntered { get; }

    /// <param name="callback">Called with true after entering, and with false if entering failed or was interrupted.</param>
    void Enter(bool withTransition = true, Action<bool>? callback = null);

    /// <param name="callback">
    /// Each Enter needs its own Exit. The callback is called after the last Exit, with false if exiting failed or a new Enter cancelled it.
    /// </param>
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
