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
/// The button of a feature that opens at a certain level. <see cref="FeaturesButtonsService"/> locks it until the player has reached this
/// level.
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
