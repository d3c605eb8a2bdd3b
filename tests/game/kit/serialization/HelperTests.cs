/*
 * Pins the results of small helpers for searching, coroutines, sides, areas, curves and rounding.
 * The tests are independent of one another and mostly compare literal inputs with literal results,
 * chosen at ties, empty inputs and range ends. Choice is the sample for the search that prefers a
 * default item.
 */
using System.Collections;
using Zentro;
using Zentro.Extensions;
using Zentro.Utilities;

namespace Gemtide.Game.Tests.Kit;

public sealed class HelperTests
{
    [Fact]
    public void Search_helpers_choose_the_right_one_of_several_candidates()
    {
        string[] words = ["bb", "a", "cc", "d"];
        Choice[] choices = [new("A"), new("B", isDefault: true), new("C")];

        // Ties go to the first candidate: "bb" wins over "cc", and "a" over "d".
        Assert.Equal(("bb", "a"), (words.GetMax(word => word.Length), words.GetMin(word => word.Length)));
        Assert.Equal(["bb", "cc"], words.GetAllMax(word => word.Length));
        Assert.Equal(5, new[] { 2, 4, 5 }.FirstOrDefaultFiltered(n => n % 2 == 1, n => n % 2 == 0));
        // The 0 matches the first filter but equals the default of int, so it counts as not found
        // and the second filter gives 2.
        Assert.Equal(2, new[] { 0, 2 }.FirstOrDefaultFiltered(n => n == 0, n => n > 1));
        Assert.Equal("B", choices.IDefaultOrFirst()?.Name);
        Assert.Equal("C", choices.IDefaultOrFirst(choice => choice.Name == "C")?.Name);
        // When the filter matches nothing the default item is returned, and null if there is none,
        // as in the slice that holds only "C".
        Assert.Equal("B", choices.IDefaultOrFirst(_ => false)?.Name);
        Assert.Null(choices[2..].IDefaultOrFirst(_ => false));
    }

    [Fact]
    public void A_key_repeated_in_a_text_keeps_its_last_value() =>
        Assert.Equal(2, new Reader("""{"d":{"k":"1","k":"2","keyless"}}""").ReadDictionary<int>("d").ToDictionary()["k"]);

    [Fact]
    public void Complete_skips_waits_and_cleans_up_after_a_failure()
    {
        using var host = new TestHost();
        List<string> trace = [];

        // The first step pauses before Inner has finished, so the trace is still empty. The second
        // step passes both waits of 100 and lets the exception out.
        var paused = Outer().Complete(new DelayedAccess(1));
        Assert.True(paused.MoveNext());
        Assert.Empty(trace);
        Assert.Throws<TimeoutException>(() => paused.MoveNext());
        Assert.Equal(["waited", "cleaned up"], trace);

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
            }
            finally
            {
                // Inner throws while Outer is suspended at its yield, so this runs only if
                // Complete disposes or resumes Outer.
                trace.Add("cleaned up");
            }
        }

        IEnumerator Inner()
        {
            yield return new Wait(100);
            yield return new Wait(100);
            trace.Add("waited");
            throw new TimeoutException();
        }
    }

    [Fact]
    public void Sides_turn_counter_clockwise_and_the_null_position_differs_from_zero()
    {
        // A step is an eighth of a turn. Nine steps equal one, and Null turns as if it were Right,
        // so two steps give Top.
        Assert.Equal((Side.BottomRight, Side.Top, Side.TopRight), (Side.Right.Rotate(-1), Side.Null.Rotate(2), Side.Right.Rotate(9)));
        Assert.Equal(Side.Top | Side.Left, (Side.Right | Side.Top).BitRotate(2));
        Assert.All(Sides.all, side => Assert.Equal(int2.zero, side.ToInt2() + side.Mirror()));
        Assert.All(Sides.all, side => Assert.Equal(side.ToAngle(), side.ToVector2().Angle(), 0.01f));
        // Two sides combined are not a single direction, so they have no offset.
        Assert.True((Side.Right | Side.Top).ToInt2().isNull);
        Assert.NotEqual(int2.zero, int2.Null);
        Assert.Throws<NullReferenceException>(() => int2.Null + Side.Top);
        Assert.Equal(new Vector3(0, 2, 1), new int2(1, 2).ToVector3(Asix3D.YZ));
    }

    [Fact]
    public void An_area_spans_its_points_column_by_column()
    {
        var cells = new area([int2.Parse("(3, -1)"), int2.Parse("(2,0)")]);

        // The points are corners of a rectangle: x runs from 2 to 3 and y from -1 to 0, with y
        // changing fastest.
        Assert.Equal([new(2, -1), new(2, 0), new(3, -1), new(3, 0)], cells.GetPoints());
        Assert.Equal((true, false), (cells.Contains(3, 0), cells.Contains(4, 0)));
        Assert.Equal(area.Null, new area([]));
    }

    [Fact]
    public void Curves_and_roundings_give_the_tuned_values()
    {
        // The index is the numeric value of the curve, so a new curve needs its own entry here.
        // For example, 0.0625 is 0.25 squared and 0.4375 is 1 - 0.75 squared.
        float[] atAQuarter = [0.25f, 0.0625f, 0.4375f, 0.125f, 0.015625f, 0.578125f, 0.0625f, 0.003906f, 0.683594f, 0.03125f, 0.000977f,
            0.762695f, 0.015625f, -0.176777f, 1.176777f, -0.014683f];

        Assert.All(Enum.GetValues<EasingFunctions.Easing>(), curve => Assert.Equal(atAQuarter[(int)curve], 0.25f.Ease(curve), 1e-5f));
        // These curves are symmetric about the middle: one that gives 0.125 at 0.25 must give
        // 0.875 at 0.75.
        Assert.All(Enum.GetValues<EasingFunctions.Easing>().Where(curve => $"{curve}".StartsWith("InOut")),
            curve => Assert.Equal(1 - atAQuarter[(int)curve], 0.75f.Ease(curve), 1e-5f));
        // Halves go to the even neighbour: 12.5 / 5 = 2.5 becomes 2 and gives 10, and the middle
        // of 0 to 3, 1.5, becomes 2.
        Assert.Equal((0.49999997f, 10, 4, 2), (ZMath.SinDeg(30), 12.5f.RoundToInt(5), ZMath.Repeat(-1, 5), new IntRange(0, 3).Lerp(0.5f)));
        // The input is in milliseconds.
        Assert.Equal(["1.50s.", "500.00mcs.", "-2.00ms.", "~0"], new[] { 1500, 0.5, -2, 1e-9 }.Select(ExecutionTimer.TimeUnits));
    }

    sealed record Choice(string Name, bool isDefault = false) : IDefault;
}
