namespace Zentro;

public interface ICastable
{
    Vector2 position { get; }

    bool IsAvailableForClick(int mode);
}

public interface IClickable : ICastable
{
    float clickableRadius { get; }

    void OnClick(int mode);
}

/// <summary>
/// The objects in a game world (<see cref="Space"/>) that can be touched. A touch goes to the nearest one within reach; if two are equally
/// near, to the one that was added first.
/// </summary>
public sealed class Clickables
{
    public int controlMode;

    readonly List<ICastable> all = [];
    Transform? transform;

    public void Set(ICastable item)
    {
        if (!all.Contains(item))
            all.Add(item);
    }

    public bool Remove(ICastable item) => all.Remove(item);

    /// <summary>Sets the transform that the positions of the items are relative to. Without one, they are world positions.</summary>
    public void SetCoordinateSystem(Transform? transform) => this.transform = transform;

    public Vector2 GetPoint(Vector2 worldPoint) => transform ? transform.ToLocal(worldPoint.XYZ).XY : worldPoint;

    public Vector2 GetWorldPoint(Vector2 point) => transform ? transform.ToWorld(point.XYZ).XY : point;

    public void Click(Vector2 worldPoint) => Nearest<IClickable>(worldPoint, threshold: null)?.OnClick(controlMode);

    public C? Cast<C>(Vector2 worldPoint, float threshold) where C : class, ICastable => Nearest<C>(worldPoint, threshold);

    C? Nearest<C>(Vector2 worldPoint, float? threshold) where C : class, ICastable
    {
        var point = GetPoint(worldPoint);
        C? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var item in all)
        {
            if (item is not C candidate || !candidate.IsAvailableForClick(controlMode))
                continue;
            var distance = Vector2.Distance(candidate.position, point);
            if (distance < least && distance <= (threshold ?? ((IClickable)candidate).clickableRadius))
                (nearest, least) = (candidate, distance);
        }
        return nearest;
    }
}

public sealed class TransformClickable(Transform transform) : IClickable
{
    public Func<int, bool>? isAvaliableForClick;
    public Action<int>? onClick;

    public Vector2 position => transform.Position.XY;
    public float clickableRadius => 1;

    public bool IsAvailableForClick(int mode) => isAvaliableForClick?.Invoke(mode) ?? true;

    public void OnClick(int mode) => onClick?.Invoke(mode);
}
