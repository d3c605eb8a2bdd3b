using Vexo.App;

namespace Feature.FeaturesButton;

/// <summary>
/// A button in the row below the board. Until the player reaches the island that unlocks the button's feature, the button shows a padlock
/// and the island's number.
/// </summary>
public abstract class LockableFeatureButton : FeatureButton
{
    SceneObject _lockObject = null!;
    Label _levelText = null!;
    bool _isLocked;

    public override void SetAvailable() => UnLock();

    public override void SetUnavailable() => ToggleButtonInteraction(false);

    public override void UnLock() => SetLocked(false);

    public override void Lock(FeatureData featureData)
    {
        _levelText.Text = $"Unlock at \nIsland {$"{featureData.unlockFromLevel}".ColorHex("#F3ED2C")}";
        SetLocked(true);
    }

    // When a popup closes, it enables the button that opened it. If that button was locked meanwhile, it must stay disabled.
    public override void ToggleButtonInteraction(bool state) => base.ToggleButtonInteraction(state && !_isLocked);

    protected override void OnStart()
    {
        base.OnStart();
        AddListener(LoadFeature);
    }

    void SetLocked(bool isLocked)
    {
        _isLocked = isLocked;
        _lockObject.SetActive(isLocked);
        ToggleButtonInteraction(!isLocked);
    }
}
