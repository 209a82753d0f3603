using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Tests.Zombies;

public sealed class HordeDrawingTests : TestWorld
{
    private readonly NativeList<int> _visible = new(16);
    private readonly NativeList<ZombieData> _zombies = new(16);
    private readonly NativeList<AnimationBundle.AnimationState> _states = new(16);
    private readonly AnimationBundle.NativeAnimationData _animations = AnimationBundle.NativeAnimationData.Allocate();

    private ZombieBatchRenderer.FillIndicesJob Draw(int kinds, double seconds = 10)
    {
        var job = new ZombieBatchRenderer.FillIndicesJob();
        job.Allocate();
        job.TemplateCount = kinds;
        job.Execute(_visible, _zombies, _states, _animations, new WorldTime { Time1 = TimeSpan.FromSeconds(seconds) });
        return job;
    }

    private void Add(byte kind, byte hitPoints = 3, uint since = 0)
    {
        _visible.Add(_zombies.Length);
        _zombies.Add(new()
        {
            Seed = 16u * (uint)(_zombies.Length + 1) + kind, TemplateId = kind, HitPoints = hitPoints, BehaviourTimeMS = since,
            Position = new(_zombies.Length, 0, 0)
        });
        _states.Add(default);
    }

    [Fact]
    public void A_kind_is_drawn_256_at_a_time()
    {
        for (var i = 0; i < 300; i++)
        {
            Add(0);
            if (i % 100 == 0)
                Add(1);
        }
        var batches = Draw(2).Batches;
        Assert.Equal([new(0, 256, 0), new(256, 3, 1), new(512, 44, 0)], batches.AsSpan().ToArray());
    }

    [Theory]
    [InlineData(1.4, 1)]
    [InlineData(1.75, 0.5f)]
    [InlineData(2.5, 0)]
    public void The_worn_out_fade_once_they_sit(double seconds, float left)
    {
        Add(0, hitPoints: 0, since: 10_000);
        Add(0);
        var data = Draw(1, 10 + seconds).RenderData;
        Assert.Equal((left, 1), (data[0].Z, data[1].Z));
    }

    [Fact]
    public void No_two_look_alike_and_each_faces_its_way()
    {
        Add(0);
        Add(0);
        _zombies[1].Rotation = MathF.PI / 2;
        var matrices = Draw(1).RenderMatrices;
        Assert.NotEqual(matrices[0][3, 1], matrices[1][3, 1]);
        Expect.Less(Vector3.Distance(matrices[1].Direction(Vector3.UnitZ), Vector3.UnitX), 0.001f);
        Assert.Equal(new(1, 2, 0), matrices[1].Point(new(0, 2, 0)));
    }

    [Fact]
    public void Radars_mark_what_they_reach()
    {
        var marks = Add<ZombieIndicatorRenderer>();
        Assert.Equal((1, 2), (marks.CreateRadar(default, 5, true), marks.CreateRadar(new(50, 0), 5, false)));
        marks.RemoveRadar(1);
        Assert.Equal((3, -1, 0), (marks.CreateRadar(default, 2.5f, true), marks.GetRadarIndex(1), marks.GetRadarIndex(2)));

        for (var i = 0; i < 60; i++)
            Add(0);
        var job = new ZombieIndicatorRenderer.FillIndicesJob();
        job.Allocate([new() { Offset = new(0, 3, 0) }]);
        job.Radars.Add(marks.GetRadar(1));
        job.Radars.Add(marks.GetRadar(0));
        // All land has been seen, so only the radar that marks there as well counts.
        job.Execute(_visible, _zombies, new(), new WorldTime { Time1 = TimeSpan.FromSeconds(90) });
        Assert.Equal([new(0, 3, 0)], job.Batches.AsSpan().ToArray());
        Assert.Equal((new Vector3(2, 3, 0), 28f), (job.RenderMatrices[2].Translation, job.RenderData[2].X));
    }
}
