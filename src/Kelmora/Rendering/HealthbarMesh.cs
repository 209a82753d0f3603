using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>All health bars of the world.</summary>
[StandIn]
public class HealthbarMesh : InstancedBatch<HealthbarMesh.Instance>
{
    public struct Instance : IBatchInstance
    {
        private const float Free = -128;

        public IEntityHitPoints? HitPoints;

        public float StartTime { readonly get; set; }
        public float EndTime { readonly get; set; }
        public Vector3 Position { readonly get; set; }

        public readonly bool IsValid => StartTime != Free;
    }

    /// <summary>A bar for as long as the handle is kept.</summary>
    public virtual Reference CreateInstance(IEntityHitPoints hitPoints) => Reference.Invalid;
}
