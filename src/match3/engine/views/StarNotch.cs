/*
 * Sets a notch along the score bar in proportion to its star's score, then plays a clip only when
 * the score crosses that target. Place must run before OnChangeScore, because it stores the target
 * and resets the filled state.
 */
namespace ZMatchThree.Core;

/// <summary>A mark on the score bar, at the score that earns one of the stars.</summary>
public sealed class StarNotch : Behaviour
{
    public int index = 1;

    ContentAnimator? animator;
    int targetScore;
    bool fill;

    public override void Initialize()
    {
        base.Initialize();
        animator = Object.Get<ContentAnimator>();
    }

    public void Place(LevelStars stars)
    {
        fill = false;
        targetScore = stars.GetValue(index);
        animator?.RewindEnd("Rollback");
        if (Transform.Parent is UiRect bar)
            Rect.Set(Vector2.Zero, Vector2.Zero, new Vector2((float)targetScore / stars.Third * bar.Size.X, 0), Rect.SizeDelta);
    }

    public void OnChangeScore(int score)
    {
        // The >= binds before the ==, so this leaves while the filled state already matches the
        // score, and a clip doesn't restart at each change.
        if (fill == score >= targetScore)
            return;

        fill = !fill;
        animator?.Play(fill ? "Fill" : "Rollback");
    }
}
