/*
 * Turns touches into taps and drags on the board. Each finger that goes down gets its own
 * TouchToSwap, whose iterator advances by one step with each later touch event of that finger. A
 * tap goes through TouchClick to TouchClickLogic, which selects, swaps or activates, and a long
 * enough drag goes straight to SwapByPlayer. SetupControl and ClearControl must stay in step, so
 * that every handler added is also removed.
 */
using System.Collections;

namespace ZMatchThree.Core;

public sealed partial class MatchThreeGameplay
{
    /// <summary>
    /// Keyed by finger ID. A new touch with the same ID replaces the old tracker, whose iterator
    /// may already have finished.
    /// </summary>
    readonly Dictionary<int, TouchToSwap> touchToSwap = [];

    public override void SetupControl(TouchControl control)
    {
        control.onTouchBegin += OnTouchBegin;
        control.onTouch += OnTouch;
        control.onTouchEnd += OnTouch;
    }

    public override void ClearControl(TouchControl control)
    {
        control.onTouchBegin -= OnTouchBegin;
        control.onTouch -= OnTouch;
        control.onTouchEnd -= OnTouch;
    }

    public void TouchClick(TouchData touch) => TouchClickLogic(touch).Run(field.coroutine);

    /// <summary>
    /// The constructor doesn't run any of ControlLogic yet. The starting cell and point are
    /// therefore taken at the first OnTouch after this event.
    /// </summary>
    void OnTouchBegin(TouchData touch) => touchToSwap[touch.fingerId] = new TouchToSwap(this, touch);

    void OnTouch(TouchData touch)
    {
        if (touchToSwap.TryGetValue(touch.fingerId, out var tracker))
            tracker.OnTouch(touch);
    }

    Slot? PickSlot(TouchData touch) => space.clickables.Cast<Slot>(touch.currentWorldPosition, Slot.Offset);

    IEnumerator TouchClickLogic(TouchData touch)
    {
        if (!IsReadyForMove || PickSlot(touch) is not { } tapped || TurnBlocker(tapped))
            yield break;

        if (selectedChip is not null)
        {
            // Must be read before ClearSelection empties the list.
            var selected = slots.selection[0];
            slots.ClearSelection();
            if (selected == tapped)
            {
                // OnNextTurn is passed as the callback, so the turn counts only if a bomb was
                // really set off.
                yield return ActivateByPlayer(BombActivationType.DoubleTap, OnNextTurn, tapped);
                yield break;
            }

            if (AreNeighbours(selected, tapped))
            {
                SwapByPlayer(selected, tapped);
                yield break;
            }
        }

        // Reached when nothing was selected or the tapped cell is too far from the selected one;
        // the selection then moves to the tapped cell.
        slots.Select(tapped);
        field.Explode(tapped.position, selectBouncing);
    }

    /// <summary>Follows one finger until it has made a tap or a drag.</summary>
    sealed class TouchToSwap
    {
        const float SwapDistance = Slot.Offset / 2;

        readonly MatchThreeGameplay gameplay;
        readonly IEnumerator logic;
        TouchData touch;
        Chip? _held;

        public TouchToSwap(MatchThreeGameplay gameplay, TouchData touch)
        {
            this.gameplay = gameplay;
            this.touch = touch;
            logic = ControlLogic();
        }

        public void OnTouch(TouchData latest)
        {
            touch = latest;
            // False means the gesture is over, so a chip still held goes back to its cell.
            if (!logic.MoveNext())
                LetGo();
        }

        IEnumerator ControlLogic()
        {
            if (!gameplay || !gameplay.allowInteraction || gameplay.PickSlot(touch) is not { } slot || !CanBeDragged(slot))
                yield break;

            var start = FingerOnBoard;
            while (!touch.IsCanceled)
            {
                // Tested before the distance, so a release over the starting cell is a tap however
                // far the finger moved within it.
                if (touch.IsComplete && gameplay.PickSlot(touch) == slot)
                {
                    // The chip must be back in place before the click is handled, as OnTouch would
                    // only release it afterwards.
                    LetGo();
                    gameplay.TouchClick(touch);
                    yield break;
                }

                var offset = FingerOnBoard - start;
                var side = NearestSide(offset);
                if (offset.Length() > SwapDistance)
                {
                    if (CanBeDragged(slot[side]))
                        gameplay.SwapByPlayer(slot, side);
                    // One drag makes at most one attempt to swap, whether or not the neighbour
                    // could be dragged.
                    yield break;
                }

                if (touch.IsComplete)
                    yield break;

                Pull(slot, side, offset);
                yield return null;
            }
        }

        Vector2 FingerOnBoard => gameplay.space.clickables.GetPoint(touch.currentWorldPosition);

        // The chip slides along with the finger before the drag is long enough to count as a swap.
        void Pull(Slot slot, Side side, Vector2 offset)
        {
            if (!gameplay.IsReadyForMove || gameplay.TurnBlocker(slot) || !CanBeDragged(slot) || !CanBeDragged(slot[side]))
            {
                LetGo();
                return;
            }

            var direction = side.ToVector2();
            _held = (Chip)slot.GetCurrentContent()!;
            _held.Lift(true);
            // Only the part of the offset along the side counts: (0.3, 0.1) towards Right moves
            // the chip by 0.3 and ignores the 0.1.
            _held.position = slot.position + direction * Vector2.Dot(offset, direction);
        }

        void LetGo()
        {
            // A chip locked by a running swap is left alone, because SwapByPlayerRoutine moves and
            // lowers it itself.
            if (_held is { lockPosition: false })
            {
                _held.Lift(false);
                if (!_held.destroyed && !_held.IsSimulating())
                    _held.localPosition = Vector2.Zero;
            }

            _held = null;
        }

        /// <summary>
        /// A cell without content passes, but a missing neighbour at the board's edge doesn't.
        /// </summary>
        static bool CanBeDragged(Slot? slot) => slot is not null && slot.GetCurrentContent() is not { IsIndestructible: true };

        // On an exact diagonal the earlier of Right, Top, Left, Bottom wins.
        static Side NearestSide(Vector2 offset)
        {
            if (offset.X >= Math.Abs(offset.Y))
                return Side.Right;
            if (offset.Y >= Math.Abs(offset.X))
                return Side.Top;
            return -offset.X >= Math.Abs(offset.Y) ? Side.Left : Side.Bottom;
        }
    }
}
