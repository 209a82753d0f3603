namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>How an edit fades with the distance from its middle.</summary>
    /// <param name="Range">The distance at which the edit has half its strength.</param>
    /// <param name="Sharpness">0 fades all the way out to twice the range, 1 ends at the range without fading.</param>
    public readonly record struct RangeMasking(ToggleRange Range, float Sharpness = 0)
    {
        private const float ShortestRamp = 0.0001f;

        public static implicit operator RangeMasking(float range) => new(new ToggleRange(range));

        /// <summary>The strength at a squared distance: 1 in the middle, 0.5 at the range, below 0 from twice the range on.</summary>
        public float ApplyDistance2(float distance2)
        {
            if (!Range.Enabled)
                return 1;

            var reach = 2 * Range.Amount;
            return 1 - MathF.Sqrt(distance2 / (reach * reach));
        }

        public float ApplySharpness(float lerp)
        {
            var ramp = 1 - Sharpness;
            var t = (lerp - 0.5f) / (ramp > ShortestRamp ? ramp : ShortestRamp) + 0.5f;
            return t >= 1 ? 1 : t <= 0 ? 0 : t * t * (3 - 2 * t);
        }

        public override int GetHashCode() => unchecked(Range.GetHashCode() + Sharpness.GetHashCode());
    }
}
