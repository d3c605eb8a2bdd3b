/*
 * Pins the exact numbers drawn by ZRandom, so that a seed keeps giving the same results. Unkeyed
 * draws advance the generator, while draws with a text key are computed from its current state and
 * leave it unchanged. Draws collects several results from one generator.
 */
using Zentro;
using Zentro.Extensions;

namespace Gemtide.Game.Tests.Kit;

public sealed class ZRandomTests
{
    [Fact]
    public void A_seed_always_gives_the_same_sequence()
    {
        // Each number is the previous one times 16807, modulo 2147483647: 12 gives 201684, and
        // that gives 1242219341.
        Assert.Equal([201684, 1242219341, 144448053, 1081905661, 844405278], Draws(12, 5, random => random.Seed()));
        Assert.Equal([16807, 282475249, 1622650073, 984943658, 1144108930], Draws(1, 5, random => random.Seed()));
        Assert.Equal([0, 5, 0, 5, 3, 6, 5, 1, 1, 2], Draws(12, 10, random => random.Range(0, 9)));
        // Both ends can be drawn, and reversed ends are swapped. The second draw is about 0.578 of
        // the way, so 1 + 0.578 * 6 is cut to 4.
        Assert.Equal([1, 4, 1, 4, 3, 4, 4, 1, 1, 2], Draws(12, 10, random => random.Range(6, 1)));
        Assert.Equal(9.391643e-05f, new ZRandom(12).Value(), 1e-11f);
    }

    [Fact]
    public void Overflow_and_single_precision_are_part_of_the_fixed_sequence()
    {
        // This seed times 16807 exceeds the range of long, and the wrapped product is part of the
        // fixed result.
        Assert.Equal([2036533762, 1428572048], Draws(637134336000000000, 2, random => random.Seed()));
        Assert.Equal(688108328, new ZRandom(637134336000000000).Seed("abc"));
        // Floats near 578 million are 64 apart, so the second result is a multiple of 64.
        // Computing in double would change it.
        Assert.Equal([93916, 578453504, 67263864, 503801600], Draws(12, 4, random => random.Range(0, 1_000_000_006)));
    }

    [Fact]
    public void A_keyed_draw_repeats_and_leaves_the_sequence_alone()
    {
        var random = new ZRandom(12);

        // The key enters through its check sum: 12 * 32569 * 16807 modulo 2147483647 is 126195255.
        Assert.Equal([126195255, 126195255], new[] { random.Seed("abc"), random.Seed("abc") });
        Assert.Equal(12L * 12345 * 16807 % int.MaxValue, random.Seed(""));
        Assert.Equal(12, random.last);
    }

    [Theory]
    [InlineData("", 12345)]
    [InlineData("a", 30347)]
    [InlineData("abc", 32569)]
    [InlineData("a\0b", -20250)]
    public void The_check_sum_is_fixed(string text, long sum) => Assert.Equal(sum, text.CheckSum());

    [Fact]
    public void The_highest_draw_stays_inside_the_range()
    {
        // The next state after this one is 2147483646, the highest. Divided by 2147483647 it
        // rounds to 1 in single precision, which would index one past the end of "abc".
        const long beforeTheHighest = 739806647;

        Assert.Equal(1f, new ZRandom(beforeTheHighest).Value());
        Assert.Equal('c', "abc".GetRandom(new ZRandom(beforeTheHighest)));
    }

    [Fact]
    public void A_shuffle_moves_every_element_and_repeats_only_with_a_key()
    {
        var random = new ZRandom(7);
        var keyed = Enumerable.Range(0, 20).Shuffle(random, "deck");
        var unkeyed = Enumerable.Range(0, 20).Shuffle(random);

        Assert.Equal(keyed.ToList(), keyed.ToList());
        // Shuffles run when they are enumerated. This check must come before the first use of
        // unkeyed, which advances the generator.
        Assert.Equal(7, random.last);
        Assert.NotEqual(unkeyed.ToList(), unkeyed.ToList());
        Assert.Equal(Enumerable.Range(0, 20), unkeyed.Order());
        for (var round = 0; round < 50; round++)
            Assert.DoesNotContain(unkeyed.Index(), placed => placed.Index == placed.Item);
    }

    /// <summary>
    /// Repeat hands out the same generator, so each draw continues from the one before.
    /// </summary>
    static T[] Draws<T>(long seed, int count, Func<ZRandom, T> draw) => [.. Enumerable.Repeat(new ZRandom(seed), count).Select(draw)];
}
