using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using static Kelmora.Bases.BaseSegment.Modes;

namespace Kelmora.Tests.Bases;

public sealed class FenceTests
{
    /// <summary>A fence stands in the way when it is built; a gate only until all of its bases are lit.</summary>
    [Theory]
    [InlineData(1, Disabled, Disabled, true)]
    [InlineData(1, Activated, Disabled, true)]
    [InlineData(2, Activated, Disabled, true)]
    [InlineData(2, Activated, Activated, false)]
    public void A_fence_or_gate_is_in_the_way_only_while_it_is_built_and_not_open(int bases, BaseSegment.Modes first, BaseSegment.Modes second, bool isActive)
    {
        using var world = new BaseWorld(Disabled, Disabled).Start();
        var owner = new SceneObject("fence", world.World.SceneObject);
        var fence = new EFence { BaseSegments = [.. world.Bases.Take(bases)] };
        owner.Add(fence);
        Assert.False(fence.IsActive.IsSet);
        fence.Construction.ForceBuildPoints();
        world.Bases[0].SetMode(first);
        world.Bases[1].SetMode(second);
        Assert.Equal(isActive, fence.IsActive.IsSet);

        fence.TakeDamage(40, 0);
        Assert.Equal((60, isActive), (fence.HitPoints, fence.IsActive.IsSet));
        fence.TakeDamage(1_000, 0);
        Assert.Equal((0, BuildStates.Building, false), (fence.HitPoints, fence.BuildState, fence.IsActive.IsSet));
    }

    /// <summary>A damaged fence stands whole, and an open gate lies open.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, -1)]
    public void A_fence_looks_the_same_after_it_was_loaded(int bases, float height)
    {
        using var world = new BaseWorld(Activated, Activated).Start();
        var owner = new SceneObject("fence", world.World.SceneObject);
        var segments = new SceneObject("segments", owner).Transform;
        _ = new SceneObject("segment", segments.SceneObject);
        var fence = new EFenceSpline { BaseSegments = [.. world.Bases.Take(bases)], Visuals = segments, Segments = segments };
        owner.Add(fence);
        fence.Construction.SetBuildPoints(10);
        fence.Construction.SetBuildState(BuildStates.Built);
        Assert.Equal(height, segments.LocalPosition.Y);
        Assert.Equal(0, Turn.Between(segments[0].LocalRotation, Quaternion.Identity), 0.01f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(40, 1)]
    [InlineData(100, 0)]
    public void Only_a_fence_that_stands_in_part_has_a_health_bar(int points, int bars)
    {
        using var world = new BaseWorld(Disabled).Start();
        var effects = world.World.Effects = world.World.SceneObject.Add<Effects>();
        effects.HealthBars = (HealthbarMesh)effects.SceneObject.Add(new HealthbarMesh { Material = new Material("Unlit") });
        var fence = (EFence)new SceneObject("fence", world.World.SceneObject).Add(new EFence { BaseSegments = [world.Base] });
        fence.SetContainer(world.World);
        fence.Construction.SetBuildPoints(points);
        Assert.Equal(bars, effects.HealthBars.RequireBatch().Instances.Count);
    }

    [Fact]
    public void Segments_rise_one_after_another()
    {
        using var world = new BaseWorld(Disabled).Start();
        var owner = new SceneObject("fence");
        var segments = new SceneObject("segments", owner);
        for (var i = 0; i < 10; i++)
            _ = new SceneObject($"segment {i}", segments);
        var fence = new EFenceSpline { Segments = segments.Transform };
        owner.Add(fence);
        owner.Transform.SetParent(world.World.Transform);
        fence.SetVisualProgress(0.5f);
        var risen = Enumerable.Range(0, 10).Select(i => 1 - Turn.Between(segments.Transform[i].LocalRotation, Quaternion.Identity) / 90);
        float[] expected = [1, 1, 1, 1, 5 / 6f, 0.5f, 1 / 6f, 0, 0, 0];
        Assert.All(risen.Zip(expected), pair => Assert.Equal(pair.Second, pair.First, 0.01f));
    }
}
