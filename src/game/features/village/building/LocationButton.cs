/*
 * Opens the village on a tap and keeps a badge, a pointing hand and a build frenzo indicator up to
 * date. Board and coin updates refresh the badge and then decide on the hand, while hiding the
 * village decides on the hand alone. The handlers are attached in OnStart and detached in
 * OnDestroyed, so the two lists must stay in step.
 */
using Feature.FrenzoFeatures;
using Vexo.App;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Feature.Location;

/// <summary>The button that leads from the board to the village. Its badge counts the builds that the player can pay for.</summary>
public sealed class LocationButton : VexoButton
{
    NotificationObject _notificationObject = null!;
    SceneObject _handPointerObject = null!;
    SceneObject _buildFrenzoIndicator = null!;

    public void ToggleHandPointer(bool state) => _handPointerObject.SetActive(state);

    protected override void OnStart()
    {
        AddListener(() => new OpenLocationPopupCommand().Execute());
        VexoEventSystem.DataEvents.BoardDataUpdate += UpdateNotificationData;
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate += UpdateNotificationData;
        VexoEventSystem.LocationEvents.OnHideLocationViewEvent += OnHideLocationViewEventHandler;
        BuildFrenzoHandler.OnBuildFrenzoActivatedEvent += OnBuildFrenzoActivated;
        BuildFrenzoHandler.OnBuildFrenzoDeactivatedEvent += OnBuildFrenzoDeactivate;
    }

    protected override void OnDestroyed()
    {
        VexoEventSystem.DataEvents.BoardDataUpdate -= UpdateNotificationData;
        VexoEventSystem.DataEvents.VexoCoinsAmountDataUpdate -= UpdateNotificationData;
        VexoEventSystem.LocationEvents.OnHideLocationViewEvent -= OnHideLocationViewEventHandler;
        BuildFrenzoHandler.OnBuildFrenzoActivatedEvent -= OnBuildFrenzoActivated;
        BuildFrenzoHandler.OnBuildFrenzoDeactivatedEvent -= OnBuildFrenzoDeactivate;
    }

    /// <summary>
    /// Passing zero builds takes the hand away after a visit, unless the level's threshold is zero
    /// or lower.
    /// </summary>
    void OnHideLocationViewEventHandler() => CheckForHandPointer(0);

    void OnBuildFrenzoActivated() => _buildFrenzoIndicator.SetActive(true);

    void OnBuildFrenzoDeactivate() => _buildFrenzoIndicator.SetActive(false);

    void UpdateNotificationData()
    {
        // Coin updates land here too, but the count still comes from the board data; without that
        // data, badge and hand keep their state.
        if (DataLayer.Instance.BoardData is not { numberOfAvailableBuildingToBuild: var builds })
            return;

        _notificationObject.SetNotificationAmount(builds);
        CheckForHandPointer(builds);
    }

    void CheckForHandPointer(int builds)
    {
        // During the tutorial the hand is left exactly as it is.
        if (TutorialService.IsFtueRunning)
            return;

        var level = DataLayer.Instance.GetCurrentUserLevel();
        var nudge = Array.Find(GameManager.GetFTUEDesign().locationButtonDesign, entry => entry.level == level);
        // A level without an entry gives a null threshold, and comparing with null is false, so
        // the hand is hidden.
        ToggleHandPointer(builds >= nudge?.notificationAmount);
    }
}
