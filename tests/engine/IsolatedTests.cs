namespace Gemtide.Engine.Tests;

public class IsolatedTests
{
    [Fact]
    public void What_a_body_has_captured_comes_along_or_is_refused()
    {
        int? number = 7;
        List<int> list = [1];

        Isolated.Run(() => Assert.Equal(7, number));
        Assert.Throws<ArgumentException>(() => Isolated.Run(() => Assert.Null(list)));
        Assert.Throws<ArgumentException>(() => Isolated.Run(() => Assert.All([1], _ => Assert.Null(list))));
        Assert.Throws<ArgumentException>(() => Isolated.Run(async () => await Task.Yield()));
    }
}
