using Vexo.App;

namespace Feature.FeaturesButton;

/// <summary>A button of the bottom row. Until its feature opens it wears a padlock and names the island.</summary>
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

    // A popup that was asked for before the lock was known turns its button on again when it ends.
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
