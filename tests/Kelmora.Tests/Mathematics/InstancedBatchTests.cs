using Kelmora.Mathematics;

namespace Kelmora.Tests.Mathematics;

public class InstancedBatchTests
{
    private readonly Markers _markers = new SceneObject().Add<Markers>();
    private readonly SceneObject _template = new("marker");

    [Theory]
    [InlineData(new[] { true, false, true, false }, 3)]
    [InlineData(new[] { false, true, true }, 0)]
    [InlineData(new[] { true, true }, 2)]
    public void The_last_free_slot_is_used_again(bool[] used, int expected)
    {
        var batch = _markers.RequireBatch(_template);
        foreach (var isValid in used)
            batch.Instances.Add(new Marker { EndTime = isValid ? float.MaxValue : 0 });

        Assert.Equal(expected, _markers.CreateInstance(_template).Index);
    }

    [Fact]
    public void Disposing_a_handle_ends_its_instance_once()
    {
        var handle = _markers.CreateInstance(_template);
        handle.Position = Vector3.One;
        Assert.Equal(float.MaxValue, handle.Instance.EndTime);

        handle.Dispose();
        handle.Dispose();

        Assert.False(handle.IsValid);
        Assert.Equal((Clock.Time, Vector3.One), (_markers.Batches[0].Instances[0].EndTime, _markers.Batches[0].Instances[0].Position));
        Assert.False(_markers.CreateInstance((SceneObject?)null).IsValid);
    }

    [Fact]
    public void Bound_instances_follow_their_own_system()
    {
        Points herd = new(), camp = new();
        foreach (var system in new[] { herd, camp })
            for (uint id = 0; id < 3; id++)
                _markers.RegisterSystemInstance(system, id, _template, true);
        var instances = _markers.Batches[0].Instances;

        camp.Places[1] = new Vector3(7, 0, 0);
        herd.Places.Remove(0);
        _markers.Update();
        Assert.Equal([false, true, true, true, true, true], instances.Select(marker => marker.IsValid));
        Assert.Equal(new Vector3(7, 0, 0), instances[4].Position);

        // Both systems have an item 1.
        _markers.RegisterSystemInstance(camp, 1, null, false);
        Assert.Equal([false, true, true, true, false, true], instances.Select(marker => marker.IsValid));
    }

    private struct Marker : IBatchInstance
    {
        public readonly bool IsValid => EndTime > Clock.Time;
        public float StartTime { get; set; }
        public float EndTime { get; set; }
        public Vector3 Position { get; set; }
    }

    private sealed class Markers : InstancedBatch<Marker>
    {
        public void Update() => UpdateSystemBindings();
    }

    private sealed class Points : IBatchItemSystem
    {
        public readonly Dictionary<uint, Vector3> Places = new() { [0] = default, [1] = default, [2] = default };

        public Vector3? GetPosition(uint id) => Places.TryGetValue(id, out var place) ? place : null;
    }
}
