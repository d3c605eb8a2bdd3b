/*
 * Calls the handler for the phase of a collision first, then the general onEvent. Trigger contacts
 * are dropped.
 */
namespace Zentro;

public enum PhysicCollisionPhase { Enter, Stay, Exit }

/// <summary>Passes the collisions of the body on its object on to handlers.</summary>
public sealed class Collision2DEvent : BaseBehaviour, IContact2D
{
    public Action<Collision2D>? onEnter;
    public Action<Collision2D>? onStay;
    public Action<Collision2D>? onExit;
    public Action<Collision2D, PhysicCollisionPhase>? onEvent;

    public void Clear() => (onEnter, onStay, onExit, onEvent) = (null, null, null, null);

    void IContact2D.OnContact(Collision2D collision, ContactPhase phase, bool isTrigger)
    {
        if (isTrigger)
            return;

        (phase == ContactPhase.Enter ? onEnter : phase == ContactPhase.Stay ? onStay : onExit)?.Invoke(collision);
        // The cast goes by number, so the values of PhysicCollisionPhase must match those of
        // ContactPhase.
        onEvent?.Invoke(collision, (PhysicCollisionPhase)phase);
    }
}
