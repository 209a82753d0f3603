using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class InstancedMesh
{
    // The graphics card may still read a buffer for this many frames after it was taken from the pool.
    private const int FramesInUse = 2;

    private static readonly Queue<InstanceData> Pool = new();

    /// <summary>A draw call whose arguments are in a buffer on the graphics card. It is taken from a pool.</summary>
    public class InstanceData
    {
        public readonly uint[] Arguments = new uint[5];
        public readonly GraphicsBuffer ArgsBuffer = new(1, 5 * sizeof(uint), BufferKind.Arguments);
        public MeshData? Mesh;

        /// <summary>The frame in which this was last taken from the pool.</summary>
        public int FrameId;

        public void SetMeshData(MeshData mesh, int count)
        {
            Mesh = mesh;
            var part = mesh.Mesh.GetSubMesh(mesh.SubmeshId);
            Arguments[0] = (uint)part.IndexCount;
            Arguments[1] = (uint)count;
            Arguments[2] = (uint)part.IndexStart;
            Arguments[3] = (uint)part.BaseVertex;
            ArgsBuffer.SetData<uint>(Arguments);
        }
    }

    public static InstanceData RequireInstanceData()
    {
        if (!Pool.TryPeek(out var data) || Clock.FrameCount - data.FrameId <= FramesInUse)
            data = new InstanceData();
        else
            Pool.Dequeue();
        data.FrameId = Clock.FrameCount;
        Pool.Enqueue(data);
        return data;
    }

    public static InstanceData RequireInstanceData(MeshData data, int count)
    {
        var instanceData = RequireInstanceData();
        instanceData.SetMeshData(data, count);
        return instanceData;
    }

    public static void DrawInstances(InstanceData instanceData, PropertySet? properties = null)
    {
        var part = instanceData.Mesh!;
        Draw.Indirect(part.Mesh, part.SubmeshId, part.Material, new Bounds(default, new Vector3(500)), instanceData.ArgsBuffer,
            properties: properties);
    }

    public static void CleanUpInstanceData()
    {
        foreach (var data in Pool)
            data.ArgsBuffer.Destroy();
        Pool.Clear();
    }
}
