/*
 * Stops a body's ContentAnimator and rewinds it to "Awake"; without an animator, Rollout does
 * nothing.
 */
namespace ZMatchThree.Core;

public class SlotContentBody : SpaceObject, IReserved
{
    public virtual void Rollout()
    {
        if (this.Get<ContentAnimator>() is not { } animator)
            return;

        animator.Stop();
        animator.Rewind("Awake");
        animator.SendOnAnimate();
    }
}
