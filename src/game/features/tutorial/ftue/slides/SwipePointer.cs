using Vexo.Play;
using ZMatchThree.Core;

namespace Feature.FTUE;

/// <summary>Shows an arrow between two cells, and a hand that moves from one to the other.</summary>
public sealed class SwipePointer : Component
{
    Transform _arrow = null!;
    Transform _finger = null!;

    /// <summary>How far the hand has moved, from 0 to 1. An animation clip changes it.</summary>
    public float Progress { get; set; }

    public void ShowBestMove()
    {
        if (MatchManager.FindMovesByServer() is not [var first, var second])
            return;

        var (from, to) = (PlaceOf(first), PlaceOf(second));
        _finger.Position = Vector3.Lerp(from, to, Progress);
        _arrow.Position = (from + to) / 2;

        // The 90 degrees are added because the arrow's picture points down.
        _arrow.LocalAngle = float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X)) + 90;
    }

    static Vector3 PlaceOf(Slot slot) => slot.field.root.ToWorld(Slot.CenterOf(slot.coordinate).XYZ);
}
