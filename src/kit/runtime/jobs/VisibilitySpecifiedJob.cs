namespace Zentro;

public interface IVisibilitySpecified
{
    bool isVisible { get; }

    void OnVisible();

    void OnInvisible();

    float GetVisibleSize();
}

public interface IVisibilitySpecifiedCamera
{
    Vector2 position { get; }
    float viewSize { get; }
}

/// <summary>Tells items when they come near the camera's view and when they leave it.</summary>
public sealed class VisibilitySpecifiedJob : Job<IVisibilitySpecified>, ISpaceJob, IUpdateJob, ICatchJob
{
    // The two limits differ, so that an item at the edge of the view isn't shown and hidden again and again.
    const float ShowWithin = 1.1f;
    const float HideBeyond = 1.2f;

    readonly HashSet<IVisibilitySpecified> visible = [];
    readonly DelayedAccess access = new(1f / 15);
    IVisibilitySpecifiedCamera? camera;

    public Space space { get; set; } = null!;

    public override bool IsSuitable(object subscriber) => subscriber is IVisibilitySpecified and SpacePhysicalItem;

    public void CatchInSpace(Space space) => space.context.Catch<IVisibilitySpecifiedCamera>(found =>
    {
        camera = found;
        foreach (var subscriber in subscribers.ToArray())
            OnSubscribe(subscriber);
    });

    protected override void OnSubscribe(IVisibilitySpecified subscriber)
    {
        if (camera is not null)
            SetVisible(subscriber, IsInView(subscriber, ShowWithin));
    }

    protected override void OnUnsubscribe(IVisibilitySpecified subscriber) => visible.Remove(subscriber);

    protected override void ToWork()
    {
        if (camera is null || subscribers.Count == 0 || !access.GetAccess())
            return;

        foreach (var subscriber in subscribers)
        {
            var wasVisible = visible.Contains(subscriber);
            if (IsInView(subscriber, wasVisible ? HideBeyond : ShowWithin) != wasVisible)
                SetVisible(subscriber, !wasVisible);
        }
    }

    bool IsInView(IVisibilitySpecified subscriber, float margin)
    {
        var distance = margin * (camera!.viewSize + subscriber.GetVisibleSize());
        var offset = Vector2.Abs(((SpacePhysicalItem)subscriber).position - camera.position);
        return offset.X < distance && offset.Y < distance;
    }

    void SetVisible(IVisibilitySpecified subscriber, bool isVisible)
    {
        if (isVisible)
        {
            visible.Add(subscriber);
            subscriber.OnVisible();
        }
        else
        {
            visible.Remove(subscriber);
            subscriber.OnInvisible();
        }
    }
}
