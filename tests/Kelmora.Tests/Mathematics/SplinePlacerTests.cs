using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;
using static Kelmora.Mathematics.SplineBase;

namespace Kelmora.Tests.Mathematics;

public class SplinePlacerTests
{
    /// <summary>Two units long on x, with the pivot at its start.</summary>
    private static Transform CreateSegment()
    {
        var mesh = new Mesh();
        mesh.SetPositions([default, new Vector3(2, 1, 0), new Vector3(2, 0, 0.2f)]);
        mesh.SetIndices(0, [0, 1, 2]);
        var segment = new SceneObject("segment");
        segment.Add<MeshFilter>().Mesh = mesh;
        segment.Add<MeshRenderer>();
        return segment.Transform;
    }

    private static SplinePlacer Create(Vector3 end)
    {
        var placer = new SceneObject("fence").Add<SplinePlacer>();
        placer.Placement.Prefab = CreateSegment();
        placer.Space = Spaces.Local;
        placer.Nodes = [new Node(default, Vector3.Normalize(end), 1), new Node(end, Vector3.Normalize(end))];
        return placer;
    }

    [Theory]
    [InlineData(7, 0, 3, 2)]
    [InlineData(7, 0.5f, 4, 1.5f)]
    [InlineData(1, 0, 0, 2)]
    public void Copies_lie_end_to_end_up_to_the_last_whole_one(float length, float overlap, int count, float spacing)
    {
        var placer = Create(new Vector3(0, 0, length));
        placer.Placement.Overlap = overlap;
        placer.GenerateInstances();

        Assert.Equal(count, placer.Transform.ChildCount);
        for (var i = 0; i < count; i++)
        {
            Assert.Equal(i * spacing, placer.Transform[i].LocalPosition.Z, 1e-3f);
            Expect.Less(Vector3.Distance(Vector3.UnitZ, placer.Transform[i].Right), 1e-3f);
        }
    }

    [Fact]
    public void Copies_follow_a_slope_and_stand_upright()
    {
        var along = Vector3.Normalize(new Vector3(3, 2, 1));
        var placer = Create(along * 9);
        placer.GenerateInstances();

        Expect.Less(Vector3.Distance(along, placer.Transform[1].Right), 1e-3f);
        Assert.Equal(0, placer.Transform[1].Forward.Y, 1e-3f);
    }

    [Fact]
    public void Placing_again_reuses_the_copies_and_their_jitter()
    {
        var placer = Create(new Vector3(0, 0, 21));
        placer.Placement.PositionRandomization = Vector3.One;
        placer.Placement.RotationRandomization = 20;
        placer.GenerateInstances();
        var copies = placer.Transform.ToArray();
        var places = copies.Select(copy => (copy.LocalPosition, copy.LocalRotation)).ToArray();

        placer.NotifyWatchers();
        Assert.Equal(copies, placer.Transform);
        Assert.Equal(places, copies.Select(copy => (copy.LocalPosition, copy.LocalRotation)));

        placer.SetNodePosition(1, new Vector3(0, 0, 5));
        Assert.Equal(copies.Take(2), placer.Transform);

        placer.RemoveNextNode(0, 0);
        placer.GenerateInstances();
        Assert.Empty(placer.Transform);
    }

    [Fact]
    public void A_fence_blocks_the_ground_under_it()
    {
        var ground = new SceneObject("ground");
        var obstacles = ground.Add<Obstacles>();
        var placer = Create(new Vector3(20, 0, 0));
        placer.Placement.Prefab = null;
        placer.SceneObject.Transform.SetParent(ground.Transform);
        placer.Transform.LocalPosition = new Vector3(10, 0, 0);

        ControlledFrame.Run(ground);

        Assert.Equal(Enumerable.Range(10, 21), obstacles.Marked.Select(cell => (int)cell.PackedX));
    }

    private sealed class Obstacles : Component, INavObstacles
    {
        public readonly List<PointH> Marked = [];

        public float CellScale => 1;

        public bool MarkObstacle(PointH pnt, int delta)
        {
            Marked.Add(pnt);
            return true;
        }
    }
}
