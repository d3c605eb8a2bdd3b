/*
 * Holds a found figure in its pocket, scaled down to the pocket's size. Put places it at once,
 * while Fetch animates it there; both go through Adopt, which marks the pocket as taken and makes
 * the figure a child of the holder.
 */
namespace Feature.DigMiniGame;

/// <summary>The place to which a figure flies when it is found. Until then, this place shows the figure's shadow.</summary>
public sealed class ItemPocketPrefab : Component
{
    const float Scale = 0.32f;
    const float ShowSeconds = 1;
    const float FlightSeconds = 1;

    Image _pocketImage = null!;
    Animator _pocketAnimator = null!;
    Transform _holder = null!;

    public bool IsTaken { get; private set; }

    public void InitPocketImage(Sprite sprite)
    {
        _pocketImage.Sprite = sprite;
        _pocketImage.SetNativeSize();
        _pocketImage.Transform.LocalScale = new Vector3(Scale);
        Rect.Size = _pocketImage.Rect.Size * Scale;
    }

    public void Put(Transform figure)
    {
        Adopt(figure);
        (figure.LocalPosition, figure.LocalScale) = (Vector3.Zero, new Vector3(Scale));
    }

    /// <summary>Lets the figure grow, wobble and fly to its place.</summary>
    public void Fetch(Transform figure)
    {
        // Adopting comes first because the flight's target, zero, is relative to the holder.
        // IsTaken is therefore true while the figure is still on its way.
        Adopt(figure);
        // The sequence lasts 2 seconds: 0.25 of pause, 0.75 of growing with two swings that fade
        // to angle 0, then 1 of flight.
        new Sequence(this)
            .Pause(ShowSeconds * 0.25f)
            .Then(figure.TweenScale(figure.LocalScale * 1.2f, ShowSeconds * 0.75f).WithEase(Ease.OutBack))
            .With(Tween.Value(0f, 1f, ShowSeconds * 0.75f, share => figure.LocalAngle = 7 * MathF.Sin(2 * MathF.Tau * share) * (1 - share)))
            .Then(figure.TweenLocalPosition(Vector3.Zero, FlightSeconds).WithEase(Ease.InBack))
            .With(figure.TweenScale(Scale, FlightSeconds).WithEase(Ease.InQuad))
            .Then(SetCollect);
    }

    public void SetCollect() => _pocketAnimator.SetTrigger("Collect");

    void Adopt(Transform figure)
    {
        IsTaken = true;
        figure.SetParent(_holder);
    }
}
