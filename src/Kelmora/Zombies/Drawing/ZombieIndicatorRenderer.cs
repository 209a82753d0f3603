using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Marks zombies that are heard but not seen.</summary>
[FrameOrder(FrameOrders.InView)]
public partial class ZombieIndicatorRenderer : InstancedMesh
{
    private static readonly PropertyId InstanceDataId = "_InstanceData";

    public ZSystem? ZombieSystem;
    public ZVisualsSystem? ZombieVisualsSystem;
    public ReticleData[] Reticles = [];

    private readonly FillIndicesJob _fillIndsJob = new();
    private readonly Vector4[] _zombieData = new Vector4[FillIndicesJob.MaxCountPerBatch];
    private readonly List<PropertySet> _batchProperties = [];
    private int _nextId;

    /// <summary>The batches that the last frame drew.</summary>
    public ReadOnlySpan<FillIndicesJob.Batch> Batches => _fillIndsJob.Batches.AsSpan();

    /// <summary>A mark, and where it stands above a zombie.</summary>
    public sealed class ReticleData
    {
        public ZombieBehaviourFlags Flags;
        public Vector3 Offset;
        public SceneObject? Reticle;
        [NotAuthored] public ModelData? MeshData;
    }

    /// <summary>A radar that hears the zombies around a place.</summary>
    /// <param name="RevealInLOS">True to mark also zombies on land that has been discovered.</param>
    public record struct RadarSource(int Id, Vector2 PositionXZ, float Range, bool RevealInLOS);

    /// <summary>Adds a radar and returns its id, from 1 on. No id is given twice.</summary>
    public int CreateRadar(Vector2 position, float range, bool revealInLOS)
    {
        _fillIndsJob.Radars.Add(new(++_nextId, position, range, revealInLOS));
        return _nextId;
    }

    /// <summary>The index of a radar; -1 when there is none with that id.</summary>
    public int GetRadarIndex(int id)
    {
        for (var i = 0; i < _fillIndsJob.Radars.Length; i++)
            if (_fillIndsJob.Radars[i].Id == id)
                return i;
        return -1;
    }

    public RadarSource GetRadar(int index) => _fillIndsJob.Radars[index];
    public void SetRadar(int index, RadarSource radar) => _fillIndsJob.Radars[index] = radar;

    public void RemoveRadar(int id)
    {
        if (GetRadarIndex(id) is >= 0 and var index)
            _fillIndsJob.Radars.RemoveAt(index);
    }

    public int RequireTypeId(int typeId) => typeId;

    protected override void OnEnable() => _fillIndsJob.Allocate(Reticles);

    protected override void OnDisable() => _fillIndsJob.Dispose();

    protected override void OnAfterFrame()
    {
        if (_fillIndsJob.Radars.Length == 0 || ZombieSystem is not { World: { IsInitialised: true } world } zombies || ZombieVisualsSystem is not { } visuals)
            return;
        world.LOSSystem?.CompleteUpdate();
        _fillIndsJob.Execute(visuals.VisibleZombies, zombies.Zombies, world.LOSSystem is { } sight ? new(sight, 0) : default, world.WorldTime);
        for (var i = 0; i < _fillIndsJob.Batches.Length; i++)
        {
            var batch = _fillIndsJob.Batches[i];
            var reticle = Reticles[batch.ReticleId];
            reticle.MeshData ??= BuildMeshData(reticle.Reticle);
            if (i == _batchProperties.Count)
                _batchProperties.Add(new());
            _fillIndsJob.RenderData.AsSpan().Slice(batch.StartIndex, batch.Count).CopyTo(_zombieData);
            _batchProperties[i].SetVectorArray(InstanceDataId, _zombieData);
            DrawInstances(reticle.MeshData, _fillIndsJob.RenderMatrices.AsSpan().Slice(batch.StartIndex, batch.Count), _batchProperties[i]);
        }
    }
}
