/*
 * Passes the number of remaining layers to the triggers below an object. Each trigger compares it
 * with its own layer and calls one of three hooks. The sprite and mesh triggers react only to an
 * equal number, so they keep their last picture at other numbers.
 */
using Zentro.Shapes;

namespace ZMatchThree.Core;

/// <summary>Adapts a part of an obstacle's picture to the number of layers that the obstacle has left.</summary>
public abstract class LayerTrigger : Component
{
    public int layer = 1;

    public static void Trigger(SceneObject parent, int layer)
    {
        foreach (var trigger in parent.GetAllInChildren<LayerTrigger>())
            trigger.SetLayer(layer);
    }

    public void SetLayer(int count)
    {
        // The hook names describe the trigger's layer, not the count: with layer 1 and count 3,
        // OnLayerBelow runs.
        if (layer < count)
            OnLayerBelow();
        else if (layer > count)
            OnLayerAbove();
        else
            OnLayer();
    }

    protected abstract void OnLayer();

    protected virtual void OnLayerBelow()
    {
    }

    protected virtual void OnLayerAbove()
    {
    }
}

public sealed class SetActiveLayerTrigger : LayerTrigger
{
    /// <summary>
    /// With these defaults the object shows while the count is at least its layer: layer 2 shows at
    /// 3 and 2, and hides at 1.
    /// </summary>
    public bool less = true;
    public bool equal = true;
    public bool greater;

    protected override void OnLayerBelow() => Object.SetActive(less);

    protected override void OnLayer() => Object.SetActive(equal);

    protected override void OnLayerAbove() => Object.SetActive(greater);
}

public sealed class SpriteLayerTrigger : LayerTrigger
{
    public Sprite? sprite;

    protected override void OnLayer() => this.Get<SpriteRenderer>()?.Sprite = sprite;
}

public sealed class ReshapeLayerTrigger : LayerTrigger
{
    public MeshAsset? meshAsset;

    protected override void OnLayer() => this.Get<IMeshAssetComponent>()?.meshAsset = meshAsset;
}
