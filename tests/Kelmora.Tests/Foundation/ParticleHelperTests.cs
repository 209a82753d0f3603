using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class ParticleHelperTests : TestWorld
{
    [Fact]
    public void A_switch_reaches_all_systems_below_and_only_a_change_plays()
    {
        var fire = Add<Sparks>("fire");
        var smoke = new SceneObject("smoke", fire.SceneObject).Add<Sparks>();
        smoke.IsEmitting = true;

        fire.SetEnabled(true, recursive: true);
        Assert.Equal((true, 1, 0), (fire.IsEmitting, fire.Plays, smoke.Plays));
        fire.SetEnabled(false, recursive: true);
        Assert.Equal((false, 2, 1), (smoke.IsEmitting, fire.Plays, smoke.Plays));
        smoke.SetEnabled(true, playOnEnable: false);
        Assert.Equal(1, smoke.Plays);
    }

    [Fact]
    public void Points_lie_within_the_emission_shape()
    {
        var sparks = Add<Sparks>();
        var (position, scale) = (new Vector3(10, 0, 0), new Vector3(2, 1, 1));
        for (var i = 0; i < 200; i++)
        {
            sparks.Shape = new(EmissionShapeKind.Circle, 3, 1, 0.25f, position, scale);
            var ring = (EffectsUtility.GenerateLocalInstancePosition(sparks) - position) / scale;
            Assert.InRange(ring.Length(), 1.999f, 3.001f);
            Assert.True(ring is { X: >= 0, Y: >= -0.001f, Z: 0 });

            sparks.Shape = new(EmissionShapeKind.Sphere, 3, 0, 1, position, scale);
            Assert.InRange(((EffectsUtility.GenerateLocalInstancePosition(sparks) - position) / scale).Length(), 0, 3.001f);

            sparks.Shape = new(EmissionShapeKind.Box, 3, 0, 1, position, scale);
            Assert.InRange(EffectsUtility.GenerateLocalInstancePosition(sparks).X, 9, 11);
        }
    }

    private sealed class Sparks : Component, IParticleSystem
    {
        public int Plays;

        public bool IsEmitting { get; set; }
        public EmissionShape Shape { get; set; }
        public void Play() => Plays++;
    }
}
