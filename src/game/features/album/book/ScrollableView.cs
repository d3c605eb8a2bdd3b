using Vexo;

namespace Feature.CollectionsAlbum;

/// <summary>One page of the album. It turns about its left edge, and is deactivated once it is out of sight.</summary>
public abstract class ScrollableView : Component
{
    const string NEXT = "Next";
    const string PREVIOUS = "Previous";
    const string APPEAR = "Appear";

    protected Animator _animator = null!;

    JobHandle? _hiding;

    /// <summary>
    /// Shows this page. If the player goes forward, the old page turns away and uncovers it. If they go back, this page turns over the old
    /// one.
    /// </summary>
    public virtual void TurnTo(bool isForward)
    {
        _hiding?.Kill();
        Object.SetActive(true);
        Transform.MoveToFront();
        _animator.SetTrigger(isForward ? APPEAR : PREVIOUS);
    }

    public void TurnFrom(bool isForward)
    {
        if (isForward)
        {
            Transform.MoveToFront();
            _animator.SetTrigger(NEXT);
        }

        _hiding = Jobs.After(_animator.GetAnimationDuration("PageTurn_Next"), Hide, this);
    }

    protected virtual void Hide() => Object.SetActive(false);
}
