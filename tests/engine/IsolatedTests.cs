/*
 * Checks that Isolated.Run passes a captured nullable number on to the body, and refuses a
 * captured list or an async body with an ArgumentException.
 */
namespace Gemtide.Engine.Tests;

public class IsolatedTests
{
    [Fact]
    public void An_isolated_body_gets_the_values_that_it_has_captured_or_is_refused()
    {
        int? number = 7;

        Isolated.Run(() => Assert.Equal(7, number));
        Assert.Throws<ArgumentException>(() => Isolated.Run(Reading([1])));
        Assert.Throws<ArgumentException>(() => Isolated.Run(async () => await Task.Yield()));

        static Action Reading(List<int> list) => () => Assert.Null(list);
    }
}
