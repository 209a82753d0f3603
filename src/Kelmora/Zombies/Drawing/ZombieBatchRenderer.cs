/*
 * Turns the list of zombies in view into instanced draw calls after each frame. OnAfterFrame lets
 * the job sort the zombies into batches of one kind, then Draw hands over each batch's slice of
 * matrices and shader data. The job's native lists exist only from OnEnable to OnDisable, so
 * frames and readers of Batches must fall between the two.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Draws all zombies in view: up to 256 of a kind at once, each at a moment of its own.</summary>
[FrameOrder(FrameOrders.InView)]
public partial class ZombieBatchRenderer : InstancedMesh
{
    private static readonly PropertyId ZombieDataId = "_ZombieData";

    public ZSystem? ZombieSystem;
    public ZVisualsSystem? ZombieVisualsSystem;

    /// <summary>
    /// Indexed by template id. An entry without MeshData is a gap that Draw fills when that kind is
    /// first drawn.
    /// </summary>
    private readonly List<ZombieTypeInstance> _typeInstances = [];
    private readonly FillIndicesJob _fillIndsJob = new();
    private readonly Vector4[] _zombieData = new Vector4[FillIndicesJob.MaxCountPerBatch];
    private readonly List<PropertySet> _batchProperties = [];

    /// <summary>The batches that the last frame drew.</summary>
    public ReadOnlySpan<FillIndicesJob.Batch> Batches => _fillIndsJob.Batches.AsSpan();

    protected override void OnEnable()
    {
        _fillIndsJob.Allocate();
        _fillIndsJob.TemplateCount = ZombieSystem?.Templates.Length ?? 0;
    }

    protected override void OnDisable() => _fillIndsJob.Dispose();

    protected override void OnAfterFrame()
    {
        if (ZombieSystem is not { World: { IsInitialised: true } world } zombies || ZombieVisualsSystem is not { } visuals)
            return;
        // Read anew each frame, because the job skips zombies whose template id is not below this
        // count.
        _fillIndsJob.TemplateCount = zombies.Templates.Length;
        _fillIndsJob.Execute(visuals.VisibleZombies, zombies.Zombies, visuals.ZombieAnimStates, visuals.AnimationData, world.WorldTime);
        for (var i = 0; i < _fillIndsJob.Batches.Length; i++)
            Draw(i, _fillIndsJob.Batches[i], zombies);
    }

    private void Draw(int index, FillIndicesJob.Batch batch, ZSystem zombies)
    {
        // Pads up to the id: if kind 3 is drawn first, entries 0 to 2 are added empty.
        while (_typeInstances.Count <= batch.TemplateId)
            _typeInstances.Add(default);
        if (_typeInstances[batch.TemplateId].MeshData is null)
        {
            var template = zombies.Templates[batch.TemplateId];
            _typeInstances[batch.TemplateId] = new(template, BuildMeshData(template.SceneObject));
        }
        // Batches are drawn in ascending order, so at most one set is missing here.
        if (index == _batchProperties.Count)
            _batchProperties.Add(new());
        // Overwrites only the first Count elements; older values stay behind them, beyond the
        // instances drawn.
        _fillIndsJob.RenderData.AsSpan().Slice(batch.StartIndex, batch.Count).CopyTo(_zombieData);
        _batchProperties[index].SetVectorArray(ZombieDataId, _zombieData);
        DrawInstances(_typeInstances[batch.TemplateId].MeshData, _fillIndsJob.RenderMatrices.AsSpan().Slice(batch.StartIndex, batch.Count),
            _batchProperties[index]);
    }

    private readonly record struct ZombieTypeInstance(EZombie Template, ModelData? MeshData);
}
