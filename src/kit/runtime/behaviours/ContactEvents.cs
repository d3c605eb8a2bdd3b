/*
 * Turns the engine's contact calls into delegates that other code can set. OnContact reports
 * collisions and triggers alike, so each subclass tells Relay whether the contact is of its own
 * kind, and Relay drops the rest. Collision events hand over the whole collision, trigger events
 * just the other side of it.
 */
namespace Zentro;

/// <summary>
/// Relay casts a ContactPhase to this enum by number, so the order here must match that enum.
/// </summary>
public enum PhysicCollisionPhase { Enter, Stay, Exit }

/// <summary>
/// Calls its handlers when its object's body touches another body. Each subclass handles one kind of contact, such as 2D collisions.
/// </summary>
public abstract class ContactEvent<T> : BaseBehaviour
{
    public Action<T>? onEnter;
    public Action<T>? onStay;
    public Action<T>? onExit;
    public Action<T, PhysicCollisionPhase>? onEvent;

    public void Rollout()
    {
        onEnter = null;
        onStay = null;
        onExit = null;
        onEvent = null;
    }

    protected void Relay(T contact, ContactPhase phase, bool isOwnKind)
    {
        if (!isOwnKind)
            return;

        (phase == ContactPhase.Enter ? onEnter : phase == ContactPhase.Stay ? onStay : onExit)?.Invoke(contact);
        // Read after the handler of the phase has returned, so if that handler calls Rollout,
        // onEvent isn't called either.
        onEvent?.Invoke(contact, (PhysicCollisionPhase)phase);
    }
}

public sealed class Collision2DEvent : ContactEvent<Collision2D>, IContact2D
{
    void IContact2D.OnContact(Collision2D collision, ContactPhase phase, bool isTrigger) => Relay(collision, phase, !isTrigger);
}

public sealed class Trigger2DEvent : ContactEvent<Body2D>, IContact2D
{
    void IContact2D.OnContact(Collision2D collision, ContactPhase phase, bool isTrigger) => Relay(collision.Other, phase, isTrigger);
}

public sealed class Collision3DEvent : ContactEvent<Collision3D>, IContact3D
{
    void IContact3D.OnContact(Collision3D collision, ContactPhase phase, bool isTrigger) => Relay(collision, phase, !isTrigger);
}

public sealed class Trigger3DEvent : ContactEvent<Component>, IContact3D
{
    void IContact3D.OnContact(Collision3D collision, ContactPhase phase, bool isTrigger) => Relay(collision.Other, phase, isTrigger);
}
