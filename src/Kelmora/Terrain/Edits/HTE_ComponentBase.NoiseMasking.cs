using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>Roughens the outline of an edit.</summary>
    /// <param name="Intensity">Up to 1 it bites into the border; beyond, noise takes the place of the shape.</param>
    /// <param name="Frequency">The length of a wave, in metres.</param>
    public readonly record struct NoiseMasking(ToggleRange Intensity, float Frequency = 4, int Octaves = 2, bool Invert = false)
    {
        public static readonly NoiseMasking Off = new(ToggleRange.Off);

        public bool Enabled => Intensity.Enabled;

        public float Apply(float lerp, float x, float y, int seed)
        {
            if (!Enabled)
                return lerp;

            float amount = Intensity.Amount, sum = 0;
            var amplitude = Math.Clamp(amount, 0, 1) * (Invert ? -1 : 1);
            x /= Frequency;
            y /= Frequency;
            for (var octave = 0; octave < Octaves; octave++)
            {
                sum += amplitude * CoherentNoise.Utils.GradientCoherentNoise3D(x, 0, y, seed);
                x *= 2;
                y *= 2;
                amplitude *= 0.5f;
            }

            var rough = (0.5f - MathF.Abs(0.5f - lerp)) * sum * amount + lerp;
            if (amount < 1)
                return rough;

            var noise = (sum * 0.5f + 0.5f) * Math.Clamp(2 * lerp, 0, 1);
            return rough + (amount - 1) * (noise - rough);
        }

        public override int GetHashCode() => unchecked(Intensity.GetHashCode() + Frequency.GetHashCode() + Octaves.GetHashCode());
    }
}
