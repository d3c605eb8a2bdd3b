/*
 * Checks small helpers one by one: identifiers, text, type lookup, the prefab pool and font
 * choice. The theories call static methods with plain values, while the pool and font tests need a
 * TestHost to run in.
 */
using Pelagon.Utility;

namespace Pelagon.Tests;

public class UtilityTests
{
    /// <summary>
    /// The digits run 0-9, A-Z, a-z, so A follows 9 and z is the last. "0z" carries into "10", and
    /// "zz" has no place left to carry into and grows to three zeros.
    /// </summary>
    [Theory]
    [InlineData("", "0")]
    [InlineData("a9", "aA")]
    [InlineData("0z", "10")]
    [InlineData("zz", "000")]
    public void Identifiers_count_in_base_62(string previous, string next) => Assert.Equal(next, SimpleGuid.NextGuid(previous));

    [Theory]
    [InlineData(" oNE. tWO. ", "One. Two.")]
    [InlineData("a.b", "A.B")]
    [InlineData("a. .. b", "A. .. B")]
    public void Each_sentence_begins_with_a_capital(string text, string cased) => Assert.Equal(cased, text.ToSentenceCase());

    /// <summary>
    /// U+0660 is an Arabic digit, not a letter, and does not count. The emoji takes two chars,
    /// neither of which may be mistaken for a letter or end the search before the Hebrew U+05D0.
    /// </summary>
    [Theory]
    [InlineData("plain \U0001F600 \u0660", false)]
    [InlineData("\U0001F600 a\u05D0", true)]
    public void One_right_to_left_letter_makes_a_text_right_to_left(string text, bool isRightToLeft) =>
        Assert.Equal(isRightToLeft, TextUtility.IsAnyCharacterRightToLeft(text));

    /// <summary>
    /// Process is an existing type but not a registered one, and "Semaphore" lacks its namespace,
    /// so both give null.
    /// </summary>
    [Theory]
    [InlineData("Pelagon.Data.PropertyTree, Old, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null", typeof(PropertyTree))]
    [InlineData("Pelagon.ObjectPool`1[[Pelagon.Semaphore, Gemtide.Sdk]]", typeof(ObjectPool<Semaphore>))]
    [InlineData("System.Diagnostics.Process, System.Diagnostics.Process", null)]
    [InlineData("Semaphore", null)]
    public void Only_registered_types_are_found_by_their_full_or_former_names(string name, Type? type) =>
        Assert.Equal(type, ReflectionUtility.GetTypeIncludingFormerNames(name));

    [Fact]
    public void A_pool_keeps_only_so_many_and_never_hands_out_a_destroyed_copy()
    {
        using var host = new TestHost();
        var pool = new PrefabObjectPool<Label>(Written.Template("<object><Label /></object>")) { MaximumInactiveElements = 2 };
        Label[] taken = [pool.Get(), pool.Get(), pool.Get()];

        // taken[0] and taken[1] fill the two places, taken[2] is surplus and gets destroyed, and
        // the second release of taken[0] must not store it twice.
        Array.ForEach([.. taken, taken[0]], pool.Release);
        taken[1].Object.Destroy();
        host.Step();

        // Inactive still counts taken[1], which was destroyed inside the pool. Get passes over it:
        // the first call returns taken[0] and the next a new copy.
        Assert.Equal((2, true), (pool.Inactive, taken[2].IsDestroyed));
        Assert.Same(taken[0], pool.Get());
        Assert.DoesNotContain(pool.Get(), taken);
    }

    [Fact]
    public void A_font_that_lacks_a_character_is_replaced_by_the_default_font()
    {
        using var host = new TestHost();
        Assert.Equal(FontFace.Show, FontUtility.ValidateText(FontFace.Show, "Hi?"));
        Assert.Equal(FontFace.Text, FontUtility.ValidateText(FontFace.Show, "Hi \u4E16"));
    }
}
