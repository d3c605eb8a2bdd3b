/*
 * Tables of edge cases for the small helpers that format numbers and countdowns, compare versions,
 * move list elements and mask secrets in log texts.
 */
using Vexo;
using Vexo.App;

namespace Gemtide.Game.Tests.App;

public class UtilsTests
{
    /// <summary>
    /// Floor cuts towards zero, so -5590 gives -5.5K and not -5.6K. Closest settles a tie on the
    /// even digit: 1250 goes down to 1.2K, 1350 up to 1.4K. A negative digit count leaves the
    /// number whole. The smallest long is included because its magnitude doesn't fit into a long.
    /// </summary>
    [Theory]
    [InlineData(999, 2, RoundingType.Floor, "999")]
    [InlineData(-500, 2, RoundingType.Floor, "-500")]
    [InlineData(5000, -1, RoundingType.Floor, "5000")]
    [InlineData(1299, 1, RoundingType.Floor, "1.2K")]
    [InlineData(1250, 1, RoundingType.Closest, "1.2K")]
    [InlineData(1350, 1, RoundingType.Closest, "1.4K")]
    [InlineData(100_000, 2, RoundingType.Floor, "100K")]
    [InlineData(1_999_999, 1, RoundingType.Ceil, "2M")]
    [InlineData(-5590, 1, RoundingType.Floor, "-5.5K")]
    [InlineData(long.MinValue, 2, RoundingType.Floor, "-9.22E")]
    public void Large_numbers_are_shortened(long number, int digits, RoundingType rounding, string expected) =>
        Assert.Equal(expected, number.ToNumberFormatted(digits, 100, rounding));

    /// <summary>
    /// The result is true only if the first version is lower. Parts compare as numbers, so 2 is
    /// below 10, and a missing part equals 0. An empty version doesn't count as lower.
    /// </summary>
    [Theory]
    [InlineData("1.2", "1.10", true)]
    [InlineData("1.2", "1.2.0", false)]
    [InlineData("1.2", "1.2.1", true)]
    [InlineData("10", "2.0", false)]
    [InlineData("", "2.0", false)]
    public void Versions_compare_by_their_numbers(string first, string second, bool isLower) =>
        Assert.Equal(isLower, Vexo.Utils.VersionCompare(first, second));

    /// <summary>
    /// From one day on, only days and hours are shown, and the 30 minutes of the second case are
    /// dropped.
    /// </summary>
    [Theory]
    [InlineData("23:59:59", "23:59:59")]
    [InlineData("1.02:30:00", "01d 02h")]
    [InlineData("123.00:00:00", "123d 00h")]
    public void Countdowns_show_days_only_when_there_are_any(string span, string expected) =>
        Assert.Equal(expected, TimeSpan.Parse(span).ToDate());

    /// <summary>
    /// The index refers to the list before the removal: 3 means before "d", so "b" ends at index 2.
    /// An index equal to the length moves it to the end.
    /// </summary>
    [Theory]
    [InlineData(3, "acbd")]
    [InlineData(0, "bacd")]
    [InlineData(4, "acdb")]
    public void A_moved_element_lands_before_the_one_that_stood_there(int newIndex, string expected)
    {
        List<char> list = [.. "abcd"];
        list.Move('b', newIndex);
        Assert.Equal(expected, string.Concat(list));
    }

    /// <summary>
    /// An escaped quote doesn't end a value, and numbers and null stay readable. A value that is
    /// cut off is masked up to the end of the text. In JSON nested inside a string, the mask runs
    /// on to the outer closing quote, which hides more than the value itself.
    /// </summary>
    [Theory]
    [InlineData("""{"uid":"a\"b","Socket_Guid" : "c","name":"d"}""", """{"uid":"***","Socket_Guid" : "***","name":"d"}""")]
    [InlineData("""{"guid":7,"email":null,"socket_guid":"12ab-cut""", """{"guid":7,"email":null,"socket_guid":"***""")]
    [InlineData("""{"m_info":"[{\"mobile_uuid\":\"12ab\"}]"}""", """{"m_info":"[{\"mobile_uuid\":\"***"}""")]
    public void Secrets_are_masked_even_in_a_cut_text(string text, string expected) => Assert.Equal(expected, VexoLog.Mask(text));
}
