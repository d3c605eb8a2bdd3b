/*
 * Keeps a set of active messages and blends the field's rectangles towards 1 while it has entries,
 * and towards 0 once it is empty. Only one AnimateRects routine runs at a time; Refresh does
 * nothing during it.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Shrinks the board's area while a message needs the room.</summary>
public sealed class FieldRectController : GameEntity
{
    const float blendSpeed = 3;

    readonly HashSet<object> messages = [];
    float currentRectTime = 1;
    bool _animating;

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        Refresh();
    }

    public void SetMessageState(object message, bool state)
    {
        // A message counts once however often it is added, and only a real change starts the
        // animation.
        if (state ? messages.Add(message) : messages.Remove(message))
            Refresh();
    }

    /// <returns>A routine that ends when the board has its new size.</returns>
    public IEnumerator MakeRoom(object message, bool state)
    {
        // This method is no iterator, so the state changes at the call, even before the returned
        // routine runs.
        SetMessageState(message, state);
        return new WaitWhile(IsAnimating);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        base.OnRemoveFromSpace(space);
        foreach (var rect in GetRects())
            rect.Time = 0;
    }

    public bool IsAnimating() => _animating;

    public void Refresh()
    {
        if (!_animating)
            AnimateRects().Run(space.coroutine);
    }

    public static IEnumerable<UiRectLerp> GetRects() =>
        Behaviour.GetAllByID<UIAreaRect>(UIAreaRect.FieldRect).Select(area => area.Object.Get<UiRectLerp>()).OfType<UiRectLerp>();

    IEnumerator AnimateRects()
    {
        _animating = true;
        yield return Page.WaitAnimation();

        var rects = GetRects().ToList();
        using var pageAnimation = Page.NewActiveAnimation();
        while (true)
        {
            // Read anew in each frame, so a message that comes or goes midway turns the running
            // animation round.
            float target = messages.Count > 0 ? 1 : 0;
            foreach (var rect in rects)
                rect.Time = currentRectTime = ZMath.MoveTowards(currentRectTime, target, time.RealDelta * blendSpeed);
            if (rects.TrueForAll(rect => rect.Time == target))
                break;
            yield return null;
        }
        _animating = false;
    }
}
