/*
 * Defines markers as batch instances with a time span and a position, where a StartTime of -128
 * means a free slot, and holds two marker templates.
 */
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Markers on the ground.</summary>
[StandIn]
public class InstancedReticle : InstancedBatch<InstancedReticle.Instance>
{
    public SceneObject? MoveMarkerTemplate;
    public SceneObject? InteractMarkerTemplate;

    public record struct Instance : IBatchInstance
    {
        private const float Free = -128;

        public float StartTime { get; set; }
        public float EndTime { get; set; }
        public Vector3 Position { get; set; }

        public readonly bool IsValid => StartTime != Free;
    }
}
