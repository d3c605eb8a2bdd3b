/*
 * Names the eight directions of a grid and converts them to indices, steps, angles and rotated
 * sides. Each direction has its own bit, so several can be combined into a set. Rotation and
 * angles rest on one numbering, counter-clockwise from Right, which GetDirectionIndex and the
 * array all must share. The methods for a single side compare whole values, so a set matches none
 * of their cases and is treated like Null.
 */
namespace Zentro;

/// <summary>A direction to a neighbouring cell, or a set of such directions. Top is in the direction of +y.</summary>
[Flags]
public enum Side
{
    Null = 0,
    Right = 1,
    Left = 2,
    Top = 4,
    Bottom = 8,
    TopRight = 16,
    TopLeft = 32,
    BottomRight = 64,
    BottomLeft = 128,
}

/// <summary>Methods for a single side. Only <see cref="BitRotate"/> is meant for a set of several sides.</summary>
public static class Sides
{
    /// <summary>
    /// The position of a side here must equal its GetDirectionIndex, or Rotate would return wrong
    /// sides.
    /// </summary>
    public static readonly Side[] all =
        [Side.Right, Side.TopRight, Side.Top, Side.TopLeft, Side.Left, Side.BottomLeft, Side.Bottom, Side.BottomRight];

    public static readonly Side[] straight = [Side.Right, Side.Top, Side.Left, Side.Bottom];
    public static readonly Side[] slanted = [Side.TopRight, Side.TopLeft, Side.BottomLeft, Side.BottomRight];

    /// <summary>
    /// About 0.707, the x and y share of a diagonal of length 1.
    /// </summary>
    public static readonly float halfOfSqrtOf2 = ZMath.Sqrt(2) * 0.5f;

    /// <summary>
    /// Null and sets also give 0, the index of Right, so callers that must tell them apart have to
    /// check first.
    /// </summary>
    public static int GetDirectionIndex(this Side side) => side switch
    {
        Side.TopRight => 1,
        Side.Top => 2,
        Side.TopLeft => 3,
        Side.Left => 4,
        Side.BottomLeft => 5,
        Side.Bottom => 6,
        Side.BottomRight => 7,
        _ => 0,
    };

    /// <summary>
    /// The mask wraps the index in both directions: 8 gives Right, and -1 gives BottomRight.
    /// </summary>
    public static Side GetSideFromDirectionIndex(int index) => all[index & 7];

    /// <summary>Rotates the side counter-clockwise. Each step is an eighth of a turn.</summary>
    public static Side Rotate(this Side side, int steps) => GetSideFromDirectionIndex(side.GetDirectionIndex() + steps);

    /// <summary>
    /// Rotates each contained side by itself and joins the results: Right and Top, turned by 2
    /// steps, become Top and Left.
    /// </summary>
    public static Side BitRotate(this Side sides, int steps)
    {
        if ((steps & 7) == 0)
            return sides;
        var rotated = Side.Null;
        foreach (var side in all)
        {
            if ((sides & side) != 0)
                rotated |= side.Rotate(steps);
        }
        return rotated;
    }

    /// <summary>
    /// Half a turn is 4 steps. The check is needed because Rotate takes Null for index 0 and would
    /// return Left.
    /// </summary>
    public static Side Mirror(this Side side) => side.IsStraight() || side.IsSlanted() ? side.Rotate(4) : Side.Null;

    public static bool IsNotNull(this Side side) => side != Side.Null;

    public static bool IsStraight(this Side side) => side.IsHorizontal() || side.IsVertical();

    public static bool IsSlanted(this Side side) => side is Side.TopRight or Side.TopLeft or Side.BottomRight or Side.BottomLeft;

    public static bool IsHorizontal(this Side side) => side is Side.Right or Side.Left;

    public static bool IsVertical(this Side side) => side is Side.Top or Side.Bottom;

    public static int X(this Side side) => side switch
    {
        Side.Right or Side.TopRight or Side.BottomRight => 1,
        Side.Left or Side.TopLeft or Side.BottomLeft => -1,
        _ => 0,
    };

    public static int Y(this Side side) => side switch
    {
        Side.Top or Side.TopRight or Side.TopLeft => 1,
        Side.Bottom or Side.BottomRight or Side.BottomLeft => -1,
        _ => 0,
    };

    /// <summary>
    /// Sin and Cos describe a direction of length 1, unlike ToVector2: TopRight gives about 0.707
    /// for both.
    /// </summary>
    public static float Sin(this Side side) => side.Y() * (side.IsSlanted() ? halfOfSqrtOf2 : 1);

    public static float Cos(this Side side) => side.X() * (side.IsSlanted() ? halfOfSqrtOf2 : 1);

    /// <summary>
    /// Null or a set gives int2.Null instead of a step made from X and Y.
    /// </summary>
    public static int2 ToInt2(this Side side) => side.IsStraight() || side.IsSlanted() ? new(side.X(), side.Y()) : int2.Null;

    /// <summary>The step to the neighbouring cell. For a diagonal, its length is more than 1.</summary>
    public static Vector2 ToVector2(this Side side) => new(side.X(), side.Y());

    /// <summary>
    /// Takes the horizontal part of a diagonal: TopLeft gives Left, while Top has none and gives
    /// Null.
    /// </summary>
    public static Side Horizontal(this Side side) => side.X() > 0 ? Side.Right : side.X() < 0 ? Side.Left : Side.Null;

    public static Side Vertical(this Side side) => side.Y() > 0 ? Side.Top : side.Y() < 0 ? Side.Bottom : Side.Null;

    /// <summary>
    /// In degrees, counter-clockwise from Right: Top gives 90 and BottomRight 315. Null gives 0,
    /// like Right.
    /// </summary>
    public static int ToAngle(this Side side) => side.GetDirectionIndex() * 45;
}
