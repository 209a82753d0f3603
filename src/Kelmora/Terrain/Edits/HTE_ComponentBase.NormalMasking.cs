/*
 * Weakens an edit where the ground is too level or too steep, taking steepness as 1 - Y² of a
 * normal that must have length 1.
 */
namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>Lets an edit touch only slopes of some steepness: the squared sine, 0 for level ground and 1 for a wall.</summary>
    public readonly record struct NormalMasking(ToggleRange MinAngle, ToggleRange MaxAngle, float Feather)
    {
        /// <summary>Everything up to 45 degrees.</summary>
        public static readonly NormalMasking Gentle = new(new ToggleRange(-1.5f), new ToggleRange(0.5f), 0.5f);

        public static readonly NormalMasking Off = new(ToggleRange.Off, ToggleRange.Off, 0.5f);

        public bool Enabled => MinAngle.Enabled || MaxAngle.Enabled;

        public float Apply(float lerp, Vector3 normal)
        {
            float steepness = 1 - normal.Y * normal.Y, open = 1;
            if (MinAngle.Enabled)
                open = MathF.Min(steepness - MinAngle.Amount, 1);
            if (MaxAngle.Enabled)
                open = MathF.Min(open, MaxAngle.Amount - steepness);

            if (open <= 0)
                return 0;
            // A hard edge: a lerp above 0 becomes full strength, and the division below never
            // meets a zero.
            if (Feather == 0)
                return lerp > 0 ? 1 : 0;

            // With Gentle, a 30-degree slope has steepness 0.25, so open is 0.25, share is 0.5 and
            // half of lerp remains.
            var share = open / Feather;
            return share >= 1 ? lerp : share * lerp;
        }

        /// <summary>
        /// Amounts remembered while both limits are off don't count as a change.
        /// </summary>
        public override int GetHashCode() =>
            Enabled ? unchecked(MinAngle.GetHashCode() + MaxAngle.GetHashCode() + Feather.GetHashCode()) : 0;
    }
}
