/*
 * Starts the attribution service, keeps its attribution in a static field and opens the
 * attribution route of `ClientEventManager`. `Initialize` does this once for the singleton, and
 * `GetAdjustData` does it on demand if no attribution is stored yet.
 */
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>Starts the attribution service and stores its answer: which advert has led to the install.</summary>
public sealed class AdjustHelper : SingletonObject<AdjustHelper>
{
    const string _className = nameof(AdjustHelper);

    static AdjustAttribution? _attribution;

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.LoginCompleted += CheckForAdjustDevUsers;
        InitAdjust();
    }

    public static void InitAdjust()
    {
        // Both conditions must hold: a debug build that talks to the production server still
        // reports to the sandbox, which keeps test installs out of the real figures.
        var isProduction = GameManager.CurrentEnvironment == ConfigurationProvider.Environment.Production && !Device.IsDebugBuild;
        var environment = isProduction ? AdjustEnvironment.Production : AdjustEnvironment.Sandbox;
        LocalAdjust.Start(OutsideServicesConfig.Load().AdjustAppToken, environment);
        LocalAdjust.SetEnabled(true);
        AttributionChangedDelegate(LocalAdjust.Attribution);
        // Comes after the start, because this call at once sends the events that have waited for
        // the service.
        ClientEventManager.Instance.SetAnalyticStatus(AnalyticEvent.AnalyticType.Adjust, true);
        Log.Info($"{_className}: Adjust Initialized! IsProduction -> {isProduction} | Environment -> {environment}");
    }

    public static void AttributionChangedDelegate(AdjustAttribution? attribution)
    {
        // A null answer doesn't erase an attribution that is already known.
        if (attribution == null)
            return;

        VexoLog.Log($"{_className}: Adjust AttributionChangedDelegate -> {attribution.network}");
        _attribution = attribution;
    }

    public static AdjustAttribution? GetAdjustData()
    {
        // `InitAdjust` fills the field before it returns, so the caller gets the attribution from
        // this same call.
        if (_attribution == null)
            InitAdjust();
        return _attribution;
    }

    public static void CheckForAdjustDevUsers()
    {
        VexoLog.Log($"{_className}: Adjust Enabled");
        LocalAdjust.SetEnabled(true);
    }
}
