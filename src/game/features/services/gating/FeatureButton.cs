using Vexo.App;
using Vexo.UI;

namespace Feature.FeaturesButton;

public interface IFeatureButton
{
    void SetAvailable();

    void Lock(FeatureData featureData);

    void UnLock();

    void SetUnavailable();

    FeatureType GetFeatureType();
}

/// <summary>
/// The button of a feature that isn't available before a certain level. <see cref="FeaturesButtonsService"/> tells the button when it is
/// locked and when it is unlocked.
/// </summary>
public class FeatureButton : VexoButton, IFeatureButton
{
    protected FeatureType _featureType;

    public virtual void SetAvailable() { }

    public virtual void Lock(FeatureData featureData) { }

    public virtual void UnLock() { }

    public virtual void SetUnavailable() { }

    public virtual void LoadFeature() { }

    public FeatureType GetFeatureType() => _featureType;

    protected override void OnStart()
    {
        base.OnStart();
        FeaturesButtonsService.Instance.SubscribeFeature(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        FeaturesButtonsService.Instance.Unsubscribe(this);
    }
}
