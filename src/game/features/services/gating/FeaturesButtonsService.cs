/*
 * Decides from the player's level which feature buttons are locked. Once the app has loaded,
 * Request asks the server for the levels and repeats while no answer comes; OnResult stores them,
 * sets up the buttons and then raises OnGetFeaturesData. A feature button that subscribes earlier
 * waits for that, and one that subscribes later is set up at once. From then on, OnLevelDataUpdate
 * unlocks what the player reaches. Side buttons are kept apart and refreshed as a whole.
 */
using Vexo.App;
using Vexo.UI;

namespace Feature.FeaturesButton;

public class FeatureData
{
    public int unlockFromLevel { get; set; }
    public bool isUnlocked { get; set; }
}

public sealed class AvailableFeature : FeatureData
{
    public FeatureType feature { get; set; }
}

public sealed class FeaturesByLevel : ConvertableObject
{
    public List<AvailableFeature> availableFeatures { get; set; } = [];
}

/// <summary>
/// Knows the level at which each feature opens, and locks the buttons of features that aren't open yet. It fetches the levels from the
/// server after every login.
/// </summary>
public sealed class FeaturesButtonsService : SingletonObject<FeaturesButtonsService>
{
    const string _className = nameof(FeaturesButtonsService);
    const float SecondsToNextTry = 5;

    readonly List<IFeatureButton> _featureButtons = [];
    readonly Dictionary<FeatureType, VexoSettingsButton> _vexoSettingsButtons = [];
    FeaturesByLevel? _featuresByLevel;
    /// <summary>
    /// The level at which the buttons were last updated; OnLevelDataUpdate compares it with the new
    /// level to find the gates passed in between.
    /// </summary>
    int _buttonsLevel;

    public static event Action? OnGetFeaturesData;

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += RequestFeatureByLevel;
        // Only the side buttons are dropped here; a FeatureButton unsubscribes itself when it's
        // destroyed.
        VexoEventSystem.AppEvents.ForceReloginEvent += _vexoSettingsButtons.Clear;
        VexoEventSystem.DataEvents.LevelDataUpdate += OnLevelDataUpdate;
    }

    public int GetCurrentLevel() => DataLayer.Instance.GetCurrentUserLevel();

    /// <summary>
    /// Before the first good answer this logs an error and returns a new, empty object, so callers
    /// get no null, and changes they make to it aren't kept.
    /// </summary>
    public FeaturesByLevel GetFeatureData()
    {
        if (_featuresByLevel == null)
            VexoLog.LogError($"{_className}: _featuresByLevel object is null!");
        return _featuresByLevel ?? new();
    }

    /// <summary>Whether the player's level is high enough for the feature. Also true if the server has sent no level for it.</summary>
    public bool IsFeatureOpenForLevel(FeatureType type) => LockOf(type) == null;

    public void RequestFeatureByLevel() => Request(isRepeat: false);

    public void SubscribeFeature(IFeatureButton button)
    {
        if (_featureButtons.Contains(button))
        {
            VexoLog.LogError($"{_className}: Subscriber of type -> {button} is already subscribed to the {_className}!");
            return;
        }

        _featureButtons.Add(button);
        if (_featuresByLevel != null)
            InitButton(button);
    }

    public void Unsubscribe(IFeatureButton button) => _featureButtons.Remove(button);

    /// <summary>
    /// Finds only subscribed buttons that derive from FeatureButton, not other kinds of
    /// IFeatureButton; the first match wins, and null means none.
    /// </summary>
    public FeatureButton? GetButton(FeatureType type) =>
        _featureButtons.OfType<FeatureButton>().FirstOrDefault(button => button.GetFeatureType() == type);

    /// <summary>
    /// Keeps the first button for a feature and logs an error for a second. The lock isn't applied
    /// here, but at the next RefreshSideButtons.
    /// </summary>
    public void SubscribeSideButton(VexoSettingsButton button, FeatureType featureType)
    {
        if (_vexoSettingsButtons.GetValueOrDefault(featureType) != null)
            VexoLog.LogError($"{_className}: Subscriber of type -> {featureType} is already subscribe to side buttons in {_className}");
        else
            _vexoSettingsButtons[featureType] = button;
    }

    public void InitButtons()
    {
        _buttonsLevel = GetCurrentLevel();
        // Loops over a copy, because a button that subscribes or unsubscribes during the call
        // would change the list and break the loop.
        foreach (var button in _featureButtons.ToArray())
            Guarded.Run(button, InitButton);
        RefreshSideButtons();
    }

    public void RefreshSideButtons()
    {
        foreach (var (type, button) in _vexoSettingsButtons.Where(entry => entry.Value != null))
        {
            if (LockOf(type) is { } gate)
                button.SetLock(gate.unlockFromLevel);
            else
                button.SetUnlock();
        }
    }

    public void OnLevelDataUpdate()
    {
        // The player may have gained several levels at once by skipping the tutorial.
        var before = _buttonsLevel;
        _buttonsLevel = GetCurrentLevel();
        foreach (var button in _featureButtons.ToArray())
        {
            // Only gates passed since the last update open: from level 3 to 6, those at 4, 5 and
            // 6, but not one at 3, which was open already.
            if (GateOf(button.GetFeatureType()) is { unlockFromLevel: var level } && level > before && level <= _buttonsLevel)
                Guarded.Run(button, static opened => opened.UnLock());
        }

        RefreshSideButtons();
    }

    void Request(bool isRepeat)
    {
        // Made before the request is sent, so the retry is tied to the session that asked, not to
        // one that is current when the answer comes.
        var askAgain = LoginSession.Current.Guard(() => Request(isRepeat: true));
        var request = HttpProvider.PostData<FeaturesByLevel>(HttpAPICommands.GET_ENABLED_FEATURES_BY_LEVEL, new EmptyRequest());

        // A repeated request doesn't tell the player about the bad connection again.
        if (isRepeat)
            request.DisableNetworkPopup();
        // An answer that carries an error is logged but not asked for again; only a missing answer
        // is.
        request.OnResultReceived((answer, error) =>
        {
            OnResult(answer, error);

            // SideButtonsManager shows no buttons before this answer has come, so the request is repeated.
            if (answer == null)
                Jobs.After(SecondsToNextTry, askAgain);
        }).Send();
    }

    AvailableFeature? GateOf(FeatureType type) => _featuresByLevel?.availableFeatures.Find(entry => entry.feature == type);

    /// <summary>
    /// A gate at level 5 locks at 4 and opens at 5. No entry for the feature, or no levels yet,
    /// counts as open.
    /// </summary>
    AvailableFeature? LockOf(FeatureType type) => GateOf(type) is { } gate && GetCurrentLevel() < gate.unlockFromLevel ? gate : null;

    void InitButton(IFeatureButton button)
    {
        if (LockOf(button.GetFeatureType()) is { } gate)
            button.Lock(gate);
        else
            button.SetAvailable();
    }

    void OnResult(FeaturesByLevel? answer, HttpAPIError? error)
    {
        // On failure the levels from an earlier answer stay in use, and the buttons are left as
        // they are.
        if (answer is not { error: null or "" })
        {
            var reason = answer?.error ?? error?.ToString();
            VexoLog.LogError($"{_className}: There was an error getting the features response, error -> {reason}");
            return;
        }

        _featuresByLevel = answer;
        InitButtons();
        Guarded.Each(OnGetFeaturesData);
    }
}
