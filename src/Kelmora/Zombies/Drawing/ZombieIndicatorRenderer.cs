using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Marks the zombies that are heard, though nobody sees them.</summary>
[FrameOrder(FrameOrders.InView)]
public partial class ZombieIndicatorRenderer : InstancedMesh
{
    private static readonly PropertyId InstanceDataId = "_InstanceData";

    public ZSystem? ZombieSystem;
    public ZVisualsSystem? ZombieVisualsSystem;
    public ReticleData[] Reticles = [];

    private readonly FillIndicesJob fillIndsJob = new();
    private readonly Vector4[] zombieData = new Vector4[FillIndicesJob.MaxCountPerBatch];
    private readonly List<PropertySet> batchProperties = [];
    private int nextId;

    /// <summary>What the last frame drew.</summary>
    public ReadOnlySpan<FillIndicesJob.Batch> Batches => fillIndsJob.Batches.AsSpan();

    /// <summary>A mark, and where it stands above a zombie.</summary>
    public sealed class ReticleData
    {
        public ZombieBehaviourFlags Flags;
        public Vector3 Offset;
        public SceneObject? Reticle;
        [NotAuthored] public ModelData? MeshData;
    }

    /// <summary>Somebody who hears zombies around a place.</summary>
    /// <param name="RevealInLOS">Marks also those on land that was seen before.</param>
    public record struct RadarSource(int Id, Vector2 PositionXZ, float Range, bool RevealInLOS);

    /// <summary>Gives an id, from 1 on; none is given twice.</summary>
    public int CreateRadar(Vector2 position, float range, bool revealInLOS)
    {
        fillIndsJob.Radars.Add(new(++nextId, position, range, revealInLOS));
        return nextId;
    }

    /// <summary>-1 when there is none.</summary>
    public int GetRadarIndex(int id)
    {
        for (var i = 0; i < fillIndsJob.Radars.Length; i++)
            if (fillIndsJob.Radars[i].Id == id)
                return i;
        return -1;
    }

    public RadarSource GetRadar(int index) => fillIndsJob.Radars[index];
    public void SetRadar(int index, RadarSource radar) => fillIndsJob.Radars[index] = radar;

    public void RemoveRadar(int id)
    {
        if (GetRadarIndex(id) is >= 0 and var index)
            fillIndsJob.Radars.RemoveAt(index);
    }

    public int RequireTypeId(int typeId) => typeId;

    protected override void OnEnable() => fillIndsJob.Allocate(Reticles);

    protected override void OnDisable() => fillIndsJob.Dispose();

    protected override void OnAfterFrame()
    {
        if (fillIndsJob.Radars.Length == 0 || ZombieSystem is not { World: { IsInitialised: true } world } zombies || ZombieVisualsSystem is not { } visuals)
            return;
        world.LOSSystem?.CompleteUpdate();
        fillIndsJob.Execute(visuals.VisibleZombies, zombies.Zombies, world.LOSSystem is { } sight ? new(sight, 0) : default, world.WorldTime);
        for (var i = 0; i < fillIndsJob.Batches.Length; i++)
        {
            var batch = fillIndsJob.Batches[i];
            var reticle = Reticles[batch.ReticleId];
            reticle.MeshData ??= BuildMeshData(reticle.Reticle);
            if (i == batchProperties.Count)
                batchProperties.Add(new());
            fillIndsJob.RenderData.AsSpan().Slice(batch.StartIndex, batch.Count).CopyTo(zombieData);
            batchProperties[i].SetVectorArray(InstanceDataId, zombieData);
            DrawInstances(reticle.MeshData, fillIndsJob.RenderMatrices.AsSpan().Slice(batch.StartIndex, batch.Count), batchProperties[i]);
        }
    }
}
