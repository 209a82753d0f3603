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

    private readonly List<ZombieTypeInstance> typeInstances = [];
    private readonly FillIndicesJob fillIndsJob = new();
    private readonly Vector4[] zombieData = new Vector4[FillIndicesJob.MaxCountPerBatch];
    private readonly List<PropertySet> batchProperties = [];

    /// <summary>What the last frame drew.</summary>
    public ReadOnlySpan<FillIndicesJob.Batch> Batches => fillIndsJob.Batches.AsSpan();

    protected override void OnEnable()
    {
        fillIndsJob.Allocate();
        fillIndsJob.TemplateCount = ZombieSystem?.Templates.Length ?? 0;
    }

    protected override void OnDisable() => fillIndsJob.Dispose();

    protected override void OnAfterFrame()
    {
        if (ZombieSystem is not { World: { IsInitialised: true } world } zombies || ZombieVisualsSystem is not { } visuals)
            return;
        fillIndsJob.TemplateCount = zombies.Templates.Length;
        fillIndsJob.Execute(visuals.VisibleZombies, zombies.Zombies, visuals.ZombieAnimStates, visuals.AnimationData, world.WorldTime);
        for (var i = 0; i < fillIndsJob.Batches.Length; i++)
            Draw(i, fillIndsJob.Batches[i], zombies);
    }

    private void Draw(int index, FillIndicesJob.Batch batch, ZSystem zombies)
    {
        while (typeInstances.Count <= batch.TemplateId)
            typeInstances.Add(default);
        if (typeInstances[batch.TemplateId].MeshData is null)
        {
            var template = zombies.Templates[batch.TemplateId];
            typeInstances[batch.TemplateId] = new(template, BuildMeshData(template.SceneObject));
        }
        if (index == batchProperties.Count)
            batchProperties.Add(new());
        fillIndsJob.RenderData.AsSpan().Slice(batch.StartIndex, batch.Count).CopyTo(zombieData);
        batchProperties[index].SetVectorArray(ZombieDataId, zombieData);
        DrawInstances(typeInstances[batch.TemplateId].MeshData, fillIndsJob.RenderMatrices.AsSpan().Slice(batch.StartIndex, batch.Count),
            batchProperties[index]);
    }

    private readonly record struct ZombieTypeInstance(EZombie Template, ModelData? MeshData);
}
