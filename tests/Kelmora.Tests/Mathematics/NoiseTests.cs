using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class NoiseTests
{
    [Fact]
    public void Gradient_noise_is_smooth_varied_and_zero_on_the_lattice()
    {
        float lowest = 0, highest = 0;
        for (var i = -400; i <= 400; i++)
        {
            float x = i * 0.0625f, y = i * 0.03f, z = 1.3f;
            Assert.Equal(0, CoherentNoise.Utils.GradientCoherentNoise3D(i, -i, 2 * i, 5), 1e-4f);
            Assert.Equal(0, CoherentNoise.Utils.GradientCoherentNoise2D(i, 3 - i, 5), 1e-4f);

            var value = CoherentNoise.Utils.GradientCoherentNoise3D(x, y, z, 5);
            Assert.Equal(value, CoherentNoise.Utils.GradientCoherentNoise3D(x + 0.001f, y, z, 5), 0.02f);
            Assert.Equal(
                CoherentNoise.Utils.GradientCoherentNoise2D(x, y, 5), CoherentNoise.Utils.GradientCoherentNoise2D(x, y + 0.001f, 5), 0.02f);
            lowest = MathF.Min(lowest, value);
            highest = MathF.Max(highest, value);
        }

        Assert.InRange(lowest, -1.5f, -0.3f);
        Assert.InRange(highest, 0.3f, 1.5f);
    }

    [Fact]
    public void Value_noise_and_the_points_made_from_it_are_fixed()
    {
        Assert.Equal(1376312589, CoherentNoise.Utils.ValueNoise1DInt(0));
        Assert.Equal(-0.2818f, CoherentNoise.Utils.ValueNoise1D(0), 1e-4f);
        Assert.Equal(-0.3005f, CoherentNoise.Utils.ValueNoise1D(1), 1e-4f);

        var point = CoherentNoise.Generator.Voronoi.GetVoronoiPosition2D(0.5f, 0.5f, 0);
        Assert.True(Vector2.Distance(new Vector2(0.6995f, 0.4499f), point) < 1e-3f, $"{point}");
    }
}
