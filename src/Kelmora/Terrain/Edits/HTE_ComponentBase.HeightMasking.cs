namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>Lets an edit touch only cells that lie near its own height.</summary>
    /// <param name="PositiveRange">How far below the edit a cell may lie.</param>
    /// <param name="NegativeRange">How far above the edit a cell may lie.</param>
    public readonly record struct HeightMasking(ToggleRange PositiveRange, ToggleRange NegativeRange)
    {
        // The mask opens over a tenth of a metre.
        private const float Steepness = 10;
        private const float Open = 100;

        public static readonly HeightMasking Off = new(ToggleRange.Off, ToggleRange.Off);

        public bool Enabled => PositiveRange.Enabled || NegativeRange.Enabled;

        /// <summary>How open the mask is for a cell: above 0 the cell passes, and from 1 on at full strength.</summary>
        /// <param name="height">The height of the cell above the edit.</param>
        public float ComputeUnclampedLerp(float height)
        {
            var below = PositiveRange.Enabled ? (PositiveRange.Amount + height) * Steepness : Open;
            return NegativeRange.Enabled ? Least(below, (NegativeRange.Amount - height) * Steepness) : below;
        }

        public float Apply(float lerp, float height)
        {
            var open = ComputeUnclampedLerp(height);
            return Least(lerp, open > 0 ? open : 0);
        }

        public override int GetHashCode() => unchecked(PositiveRange.GetHashCode() + NegativeRange.GetHashCode());

        // A value b that is not a number is ignored.
        private static float Least(float a, float b) => b < a ? b : a;
    }
}
