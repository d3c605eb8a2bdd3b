/*
 * Copies the stored sorting layer and order to the object's renderer at start; call Refresh after
 * later changes.
 */
namespace Zentro.Shapes;

public sealed class SetSortingLayer : BaseBehaviour
{
    public SortingLayerAndOrder sorting = new();

    public void Refresh()
    {
        if (Object.Get<Renderer>() is { } drawn)
            (drawn.SortingLayer, drawn.Order) = (sorting.layerID, sorting.order);
    }

    protected override void OnStart() => Refresh();
}
