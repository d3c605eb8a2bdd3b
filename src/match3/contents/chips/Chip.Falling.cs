/*
 * Moves a chip logically at once and lets its picture catch up. GravityReaction passes the chip
 * from cell to cell until it can fall no further, and queues each cell in fallingPath.
 * SimulationProcess then calls Fall once a frame to move the picture along those waypoints, and
 * ComeToRest ends the fall. Chips of one context share a SlotLocker, through which they reserve
 * cells near them and wait for cells that others hold.
 */
using System.Collections;

namespace ZMatchThree.Core;

public abstract partial class Chip
{
    const float ReservingDistance = 1.5f * Slot.Offset;
    const float FastForwardTravel = 10;

    readonly Queue<Slot> fallingPath = new();
    /// <summary>
    /// Set when the chip gets a new cell and cleared when it lands, so that OnLand runs once per
    /// fall.
    /// </summary>
    bool toLand = true;
    bool simulationAllowed;
    IEnumerator? simulationProcess;
    float speed;
    Slot? waypoint;
    /// <summary>
    /// The cell this chip holds in the SlotLocker, or null. It has to be released before it is
    /// forgotten, or other chips would wait for the cell forever.
    /// </summary>
    Slot? reserved;

    public void StartSimulation()
    {
        if (IsSimulating() || field is null)
            return;

        simulationProcess = SimulationProcess();
        simulationProcess.Run(field.coroutine);
    }

    /// <summary>
    /// This only asks the process to end. A chip in mid-fall first reaches its cell, since the
    /// inner loop doesn't read the flag, and IsSimulating stays true until then.
    /// </summary>
    public void StopSimulation() => simulationAllowed = false;

    public bool IsSimulating() => simulationProcess != null && IsAlive();

    public bool IsStable() => GetNextSlot() is null;

    public Slot? GetNextSlot()
    {
        if (!IsAlive() || slotModule.Slot() is not { } slot || !slot.IsAlive())
            return null;

        // A chip under a Block stays where it is, and so does one whose cell has no falling
        // directions.
        return slot.HasBaseContent<Block>() || slot.falling.Count == 0 ? null : physic?.GetFallingSlot(slot);
    }

    public bool GravityReaction()
    {
        var moves = 0;
        while (GetNextSlot() is { } next)
        {
            toLand = true;
            next.AddContent(this);
            // This must follow AddContent, because it queues the cell that the chip belongs to at
            // that moment.
            NewWaypoint();
            // A path without loops can't have more moves than the field has cells. With 81 cells,
            // the 82nd move proves a loop, which is cut by clearing the directions of the cell
            // just entered.
            if (++moves <= field.slots.all.Count)
                continue;

            Log.Error("Slots directions are in the loop. Try to not make loops with the Gravitation extension."
                + "The loop will be torn in this place.");
            next.falling.Clear();
            return false;
        }

        return moves > 0;
    }

    public void NewWaypoint() => fallingPath.Enqueue(slotModule.Slot()!);

    /// <summary>Puts the chip into another cell at once. From there it goes on falling if it can.</summary>
    public void JumpTo(Slot slot)
    {
        fallingPath.Clear();
        (waypoint, toLand) = (null, true);
        slot.AddContent(this);
        // The local position is the distance from the chip's own cell, so it is cleared after the
        // cell has changed.
        localPosition = Vector2.Zero;
    }

    public virtual void OnLand()
    {
        lcAnimator.PlayClip("Landing");
        if (physic is { bouncing: true })
            field?.Explode(position, physic.landBouncing);
    }

    IEnumerator SimulationProcess()
    {
        var locker = SlotLocker.Of(context);
        simulationAllowed = true;
        falling = true;
        // The delay is taken once, when the process starts. With a column delay of 0.02, a chip
        // three columns right of the first open one waits 0.06 seconds. Without animations there
        // is no delay.
        var startTime = time.AbsoluteTime + (simulation.AllowAnimations() ? physic?.StartDelay(slotModule.Center.X) ?? 0 : 0);
        try
        {
            while (simulationAllowed && IsAlive())
            {
                yield return null;
                // The chip pauses here while it is disabled, being destroyed or not in play. The
                // yield above runs before each retry, so this doesn't block the frame.
                if (!IsAlive() || !enabled || !gameplay.IsPlaying() || destroying)
                    continue;
                if (!slotModule.HasSlot())
                    yield break;

                if (GravityReaction())
                {
                    waypoint = fallingPath.Dequeue();
                    // The chip has already left its old cell logically, but its picture waits
                    // until no other chip holds the first waypoint.
                    while (IsAlive() && !Reserve(locker))
                        yield return null;
                }

                while (IsAlive() && slotModule.HasSlot() && !destroying && localPosition != Vector2.Zero)
                {
                    falling = true;
                    if (!lockPosition && time.AbsoluteTime >= startTime && Fall(locker))
                        break;
                    yield return null;
                }

                ComeToRest(locker);
            }
        }
        finally
        {
            // This also runs when the chip loses its cell and the process breaks off, so that no
            // reservation is left behind.
            Release(locker);
            falling = false;
            simulationProcess = null;
        }
    }

    /// <summary>Moves the falling chip for one frame. Returns true when it has reached the cell where it stops.</summary>
    bool Fall(SlotLocker locker)
    {
        // Zero speed means that the chip is just starting or was stopped by a reserved cell. The
        // comparison with the held cell is needed because the locker refuses a second lock even to
        // its holder.
        if (speed == 0 && waypoint != reserved && !Reserve(locker))
            return false;

        var deltaDistance = Accelerate();
        // GravityReaction goes first, since cells may have opened below during the fall. The chip
        // stops only if it got no new cell and its own cell is within this frame's reach.
        if (!GravityReaction() && localPosition.Length() <= deltaDistance)
        {
            localPosition = Vector2.Zero;
            return true;
        }

        while (deltaDistance > 0)
        {
            // Without a queued waypoint, the chip heads straight for its own cell.
            waypoint ??= slotModule.Slot()!;
            var way = waypoint.position - position;
            var distance = way.Length();
            if (distance > deltaDistance)
            {
                position += way * (deltaDistance / distance);
                break;
            }

            position = waypoint.position;
            if (!fallingPath.TryDequeue(out waypoint))
                break;
            if (!Reserve(locker))
            {
                // The chip waits at the waypoint it has just reached. The check at the top of Fall
                // tries again each frame, and the chip then starts from the initial speed.
                speed = 0;
                break;
            }
        }

        return false;
    }

    float Accelerate()
    {
        if (physic is null || !simulation.AllowAnimations())
        {
            // The travel is a fixed distance per frame here. The speed just has to be above zero,
            // which ComeToRest takes as proof that the chip has moved.
            speed = 100;
            return FastForwardTravel;
        }

        if (speed == 0)
            speed = physic.speedInitial;
        // With the default 4, 20 and 17, a first frame of 0.05 seconds gives speed 5 and travel
        // 0.25. The maximum is reached after 0.65 seconds.
        speed = MathF.Min(speed + physic.acceleration * time.Delta, physic.speedMax);
        return speed * time.Delta;
    }

    void ComeToRest(SlotLocker locker)
    {
        // This is read before the speed is cleared. The method also runs for chips at rest, whose
        // zero speed keeps them from landing again.
        var arrived = speed > 0 && IsAlive() && !destroying;
        speed = 0;
        falling = false;
        waypoint = null;
        fallingPath.Clear();
        Release(locker);
        if (!arrived || !toLand)
            return;

        toLand = false;
        OnLand();
    }

    /// <summary>
    /// Reserves the next cell on the chip's way if it is near, and releases the one reserved before. Returns false, and changes nothing, if
    /// another chip has reserved the next cell.
    /// </summary>
    bool Reserve(SlotLocker locker)
    {
        var near = waypoint is not null && Vector2.Distance(position, waypoint.position) <= ReservingDistance;
        if (near && !locker.Lock(waypoint!))
            return false;

        // The old cell is given up only after the new one is locked, so a refused chip keeps its
        // reservation.
        Release(locker);
        reserved = near ? waypoint : null;
        return true;
    }

    void Release(SlotLocker locker)
    {
        if (reserved is not null)
            locker.Unlock(reserved);
        reserved = null;
    }

    /// <summary>The cells that are reserved by falling chips, so that no two chips enter the same cell.</summary>
    public sealed class SlotLocker
    {
        readonly HashSet<Slot> lockedSlots = [];

        public static SlotLocker Of(LiveContext context)
        {
            if (context.GetArgument<SlotLocker>() is not { } locker)
                context.SetArgument(locker = new SlotLocker());
            return locker;
        }

        public bool Lock(Slot slot) => lockedSlots.Add(slot);

        /// <summary>
        /// Retries each frame until the cell is free. The caller then holds the lock and has to
        /// call Unlock.
        /// </summary>
        public IEnumerator Locking(Slot slot)
        {
            while (!Lock(slot))
                yield return null;
        }

        public void Unlock(Slot slot) => lockedSlots.Remove(slot);
    }
}
