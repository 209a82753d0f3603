/*
 * Fixes the exact results of the fixed-point types, which keep a number as a whole count of
 * 1/65536. Most assertions compare raw values, because a change of a single step already counts as
 * a difference. The cases sit where rounding rules part: ties, negative numbers, division by zero
 * and the ends of the range.
 */
using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class FixedPointTests
{
    /// <summary>
    /// 2.5 and 3.5 steps lie midway and go to the even neighbours 2 and 4. 0.7 is 45875.2 steps and
    /// becomes 45875.
    /// </summary>
    [Theory]
    [InlineData(2.5, 2)]
    [InlineData(3.5, 4)]
    [InlineData(-2.5, -2)]
    [InlineData(0.7 * 65536, 45875)]
    public void Numbers_are_made_with_ties_to_even(double scaled, long raw) =>
        Assert.Equal(raw, XReal.Create(scaled / 65536).RawValue);

    /// <summary>
    /// The cast rounds down like FloorToInt, ToInt drops the fraction, and rounding takes ties away
    /// from zero. So -2.5 gives -3, -2, -3 and -3.
    /// </summary>
    [Theory]
    [InlineData(-0.5, -1, 0, -1, -1)]
    [InlineData(2.5, 2, 2, 2, 3)]
    [InlineData(-2.5, -3, -2, -3, -3)]
    [InlineData(-2.0, -2, -2, -2, -2)]
    public void Each_conversion_to_a_whole_number_rounds_in_its_own_way(double value, int cast, int truncated, int floor, int rounded)
    {
        var number = XReal.Create(value);
        Assert.Equal((cast, truncated, floor, rounded), ((int)number, number.ToInt(), number.FloorToInt, number.RoundedToInt));
        Assert.Equal(rounded, XRealMath.RoundToInt(number));
        Assert.Equal(truncated, Convert.ToInt32(number));
    }

    [Fact]
    public void Products_round_down_and_quotients_toward_zero()
    {
        var step = XReal.Epsilon;
        // The exact product is far smaller than one step, and rounding down turns it into a whole
        // negative step. The quotient below, -21845.33 steps, loses its fraction toward zero
        // instead.
        Assert.Equal(-step, -step * step);
        Assert.Equal(-step, step * -step);
        Assert.Equal(16384, (XReal.Half * XReal.Half).RawValue);
        Assert.Equal(-21845, (-XReal.One / 3).RawValue);
        // Division by zero yields zero and does not throw, for numbers and vectors alike.
        Assert.Equal(XReal.Zero, XReal.One / XReal.Zero);
        Assert.Equal(XReal.Zero, XReal.One / 0);
        Assert.Equal(XReal.MinValue, XReal.MinValue / -1);
        Assert.Equal(XVector2.Zero, XVector2.One / XReal.Zero);
    }

    [Fact]
    public void Roots_and_angles_follow_their_steps_exactly()
    {
        Assert.Equal(113511, XRealMath.Sqrt(3, 8).RawValue);
        // The raw 409600 is 6.25, and its root 2.5 is 163840 raw.
        Assert.Equal(163840, XRealMath.Sqrt(new XReal(409600)).RawValue);
        // This root goes to the nearest whole number: 2 gives 1 (1.41), 3 gives 2 (1.73), 6 gives
        // 2 (2.45) and 7 gives 3 (2.65).
        Assert.Equal([0u, 1, 1, 2, 2, 3, 65536], Array.ConvertAll(new uint[] { 0, 1, 2, 3, 6, 7, uint.MaxValue }, XRealMath.SqrtFastI));

        // The entries are one degree apart: sin 1° is 0.01745, or 1144 steps.
        Assert.Equal([0, 1144, 2287, 3430, 4572], XRealMath.SIN_TABLE[..5]);
        Assert.Equal(65535, XRealMath.Cos(XReal.Zero).RawValue);
        // The raw 34314 is about 0.5236 radians, or 30 degrees, whose cosine 0.8660 makes 56756
        // steps.
        Assert.Equal(56756, XRealMath.Cos(new XReal(34314)).RawValue);
        Assert.Equal(0, XRealMath.Sin(XRealMath.PI).RawValue);
        Assert.Equal(-32768, XRealMath.Sin(new XReal(-34315)).RawValue);
        Assert.Equal(46290, XRealMath.Sin(new XReal(154416)).RawValue);
    }

    [Fact]
    public void A_rectangle_grows_to_enclose_others()
    {
        // Invalid counts as empty, so the first rectangle included becomes the whole result.
        var rectangle = XRectangle.Invalid;
        Assert.Equal("(2, 3, 4, 5)", rectangle.ExpandToInclude(new XRectangle(2, 3, 4, 5)).ToString());
        rectangle = new XRectangle(0, 0, 2, 2);
        // The last two numbers are width and height, so the far corner is 5 + 1 = 6. The rectangle
        // is changed in place.
        rectangle.ExpandToInclude(new XRectangle(5, 5, 1, 1));
        Assert.Equal("(0, 0, 6, 6)", rectangle.ToString());
    }

    [Fact]
    public void Small_points_round_and_stay_in_reach()
    {
        Assert.Equal(new Point2B(1, -1), Point2B.FromFloat(new Vector2(0.5f, -0.5f)));
        // Each part is held within a signed byte, -128 to 127: 127.6 would round to 128 and is cut
        // to 127.
        Assert.Equal(new Point2B(127, -128), Point2B.FromFloat(new Vector2(127.6f, -200)));
        Assert.Equal(Point2B.Zero, Point2B.FromFloat(new Vector2(-0.4f, 0.49f)));
        Assert.Equal(new Point2B(127, -128), Point2B.FromInt(new Int2(300, -129)));
    }
}
