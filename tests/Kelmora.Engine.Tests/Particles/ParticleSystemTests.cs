/*
 * Checks when particles appear, how many there are and where, using systems added to the world
 * that this class inherits from. The tests set up a system, start it with Play() or Emit(), let
 * time pass with Step() or Run(), and then read Count and the bounds of the mesh.
 */
using Kelmora.Engine.Particles;

namespace Kelmora.Engine.Tests.Particles;

public sealed class ParticleSystemTests : TestWorld
{
    [Fact]
    public void A_second_play_is_a_new_burst_elsewhere_and_the_first_lives_on()
    {
        var sparks = Add<ParticleSystem>();
        sparks.Bursts.Add(new(5));
        sparks.Play();
        Step();
        sparks.Transform.Position = new(20, 0, 0);
        sparks.Play();
        Step();
        Assert.Equal(10, sparks.Count);
        // The first burst stays where it was emitted while the system moves by 20, so the bounds
        // span that distance plus 0.71 on each side.
        Assert.Equal(20 + 2 * 0.71f, sparks.Mesh!.Bounds.Size.X, 0.01f);
        Run(1.1);
        Assert.Equal((0, false), (sparks.Count, sparks.IsPlaying));
    }

    [Fact]
    public void A_system_that_was_never_played_emits_only_on_request()
    {
        var smoke = Add<ParticleSystem>();
        (smoke.IsLooping, smoke.RateOverTime) = (true, 50);
        smoke.Bursts.Add(new(5));
        Run(0.5);
        Assert.Equal(0, smoke.Count);
        // Emit works without Play() and adds one particle, while the rate and the burst stay idle.
        smoke.Emit(new(1, 2, 3), default);
        Step();
        Assert.Equal((1, new Vector3(1, 2, 3)), (smoke.Count, smoke.Mesh!.Bounds.Center));

        // A system that was played but does not emit is used in the same way.
        smoke.IsEmitting = false;
        smoke.Play();
        Run(0.5);
        // Emitting would have added the burst of 5 and about 50 × 0.5 = 25 more.
        Assert.Equal(1, smoke.Count);
    }

    [Theory]
    [InlineData(15)]
    [InlineData(60)]
    public void A_rate_holds_at_any_frame_rate(int framesPerSecond)
    {
        var smoke = Add<ParticleSystem>();
        (smoke.IsLooping, smoke.RateOverTime, smoke.LifeTime) = (true, 20, 100);
        smoke.Play();
        Run(5, framesPerSecond);
        // 20 × 5 gives 100, with some room for the last frame. At 15 frames per second 1.33
        // particles are due per frame, so dropping the fraction would leave only 75.
        Assert.InRange(smoke.Count, 98, 101);
        smoke.Stop();
        Run(1);
        // Stop() ends the emission but leaves the living particles.
        Assert.InRange(smoke.Count, 98, 101);
    }

    [Fact]
    public void Another_system_emits_where_a_particle_ends()
    {
        var puff = Add<ParticleSystem>();
        var shell = Add<ParticleSystem>();
        (shell.LifeTime, shell.Gravity) = (0.5f, 0);
        shell.SubEmitters.Add(new() { System = puff, Count = 3 });
        shell.Emit(default, new(0, 10, 0));
        Run(0.4);
        Assert.Equal(0, puff.Count);
        Run(0.2);
        Assert.Equal((0, 3), (shell.Count, puff.Count));
        // The shell rises at 10 for its life of 0.5 without gravity, so it ends at a height of 5.
        Assert.Equal(5, puff.Mesh!.Bounds.Center.Y, 0.3f);
    }

}
