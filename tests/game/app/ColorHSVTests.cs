/*
 * Checks the conversion between HSV and RGB, and the ramps built from HSV colours.
 */
using Vexo.App;

namespace Gemtide.Game.Tests;

public sealed class ColorHSVTests
{
    [Fact]
    public void Every_named_hue_survives_the_way_to_RGB_and_back()
    {
        Assert.All(Enum.GetValues<NamedHue>(), hue => Assert.Equal(hue.ToHSV(0.8f, 0.6f), hue.ToRGBA(0.8f, 0.6f).ToHSV()));
        Assert.Equal(new Color(0, 1, 0, 0.5f), NamedHue.Green.ToRGBA(alpha: 0.5f));
        // Hue wraps around, so -0.25 becomes 0.75, while saturation and value are limited to 0 to
        // 1 and NaN ends as 1.
        Assert.Equal("(H: 0.750, S: 1.000, V: 0.000)", new ColorHSV(-0.25f, float.NaN, -1).ToString());
        // Wrapping -1e-9 by adding 1 would round to exactly 1 in a float; the hue has to be 0.
        Assert.Equal((0, default(ColorHSV)), (new ColorHSV(-1e-9f, 1, 1).Hue, Color.Black.ToHSV()));
    }

    /// <summary>
    /// From 0.9 to 0.1 the short way crosses 1, so the last hue is 1.1, not wrapped. A fully linear
    /// blend averages (1, 0, 0.6) and (1, 0.6, 0) to (1, 0.3, 0.3), whose saturation is 0.7. Half
    /// the blend, or half the preservation, halves that loss to 0.85.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(1, 0, 0.7f)]
    [InlineData(0.5f, 0, 0.85f)]
    [InlineData(1, 0.5f, 0.85f)]
    public void A_colour_ramp_takes_the_shorter_way_between_two_hues(float linearBlend, float preserveSaturation, float sat)
    {
        var ramp = ColorHSV.ColorRamp(new ColorHSV(0.9f, 1, 1), new ColorHSV(0.1f, 1, 1), 3, linearBlend, preserveSaturation);

        Assert.Equal((5, 1.1f), (ramp.Length, ramp[^1].Hue));
        Assert.Equal(0, MathF.IEEERemainder(ramp[2].Hue, 1), 0.001);
        Assert.Equal(new ColorHSV(ramp[2].Hue, sat, 1), ramp[2]);
    }
}
