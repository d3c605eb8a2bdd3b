/*
 * Keeps the button's visibility and badge in step with the game's availability. A user data update
 * recomputes both, while TumboIsAvailable, which the service also raises when its waiting time
 * ends, changes only the badge.
 */
using Feature.FeaturesButton;
using Vexo.App;

namespace Feature.Tumbo;

/// <summary>The button below the board that opens the wake-up game. It has a badge while the game can be played.</summary>
public sealed class DontWakeTumboButton : LockableFeatureButton
{
    SceneObject _redNotification = null!;

    public override void LoadFeature() => Open(new ShowTumboPopupCommand());

    public void ToggleRedNotification(bool state) => _redNotification.SetActive(state);

    protected override void OnStart()
    {
        base.OnStart();
        TumboService.TumboIsAvailable += ToggleRedNotification;
        VexoEventSystem.DataEvents.UserDataUpdate += OnUserDataUpdate;
        // User data that arrived before this subscription raises no further event, so its state is
        // applied here.
        if (DataLayer.Instance.UserData != null)
            OnUserDataUpdate();
    }

    protected override void OnDestroyed()
    {
        TumboService.TumboIsAvailable -= ToggleRedNotification;
        VexoEventSystem.DataEvents.UserDataUpdate -= OnUserDataUpdate;
        base.OnDestroyed();
    }

    void OnUserDataUpdate()
    {
        Object.SetActive(TumboService.Instance.IsTumboAvailable());
        ToggleRedNotification(TumboService.Instance.CanPlayNow());
    }
}
