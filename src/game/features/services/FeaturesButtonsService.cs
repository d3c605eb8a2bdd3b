/*
 * Keeps the server's list of unlock levels and answers from it whether a feature is open.
 * `Initialize` ties the request to the end of loading, `OnResult` stores a good answer, and
 * `IsFeatureOpenForLevel` compares the player's level with the stored entry. With
 * `unlockFromLevel` 5, level 4 is closed and level 5 is open.
 */
using Vexo.App;

namespace Feature.FeaturesButton;

public sealed class FeaturesByLevel : ConvertableObject
{
    public List<AvailableFeatureByLevel> availableFeatures { get; set; } = [];
}

/// <summary>Knows from which level each feature is open. It asks the server after every loading.</summary>
public sealed class FeaturesButtonsService : SingletonObject<FeaturesButtonsService>
{
    /// <summary>
    /// Null until the first good answer, and until then each feature counts as open. A failed
    /// request leaves the previous answer in place.
    /// </summary>
    FeaturesByLevel? _featuresByLevel;

    public static event Action? OnGetFeaturesData;

    public override void Initialize()
    {
        base.Initialize();
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(RequestFeatureByLevel);
    }

    /// <summary>A feature that the server doesn't name is open.</summary>
    public bool IsFeatureOpenForLevel(FeatureType type) =>
        _featuresByLevel?.availableFeatures.Find(entry => entry.feature == type) is not { } gate
        || DataLayer.Instance.GetCurrentUserLevel() >= gate.unlockFromLevel;

    public void RequestFeatureByLevel() =>
        HttpProvider.PostData<FeaturesByLevel>(HttpAPICommands.GET_ENABLED_FEATURES_BY_LEVEL, new EmptyRequest())
            .OnResultReceived(OnResult)
            .Send();

    void OnResult(FeaturesByLevel? answer, HttpAPIError? error)
    {
        // Fails for a missing answer as well as for one that carries an error text.
        if (answer is not { error: null or "" })
        {
            var reason = answer?.error ?? error?.ToString();
            VexoLog.LogError($"FeaturesButtonsService: There was an error getting the features response, error -> {reason}");
            return;
        }

        // Stored before the event is raised, so that listeners who ask about a feature get the new
        // levels.
        _featuresByLevel = answer;
        Guarded.Each(OnGetFeaturesData);
    }
}
