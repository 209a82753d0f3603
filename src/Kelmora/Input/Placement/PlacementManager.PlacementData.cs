using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Input;

public partial class PlacementManager
{
    /// <summary>What is known of the placement that goes on; each value knows since when it holds.</summary>
    public record struct PlacementData
    {
        /// <summary>The building that is moved, when it is no new one.</summary>
        public EBuilding? SourceInstance;

        /// <summary>Where that came from, and goes back to when the player thinks better of it.</summary>
        public IEntityContainer? SourceContainer;

        public Vector3 SourcePosition;
        public Quaternion SourceRotation;

        /// <summary>On a place where it fits.</summary>
        public TimedEvent<Vector3> Position;
        public TimedEvent<Quaternion> Rotation;
        public TimedEvent IsValid;

        /// <summary>The ground it would belong to.</summary>
        public TimedEvent<BaseBuildArea> Container;

        /// <summary>From there to the point that was asked for.</summary>
        public TimedEvent<Vector3> PositionOver;

        /// <summary>In quarter turns.</summary>
        public TimedEvent<int> Orientation;

        /// <summary>Told once, when the placement ends.</summary>
        public Action<BuildResult>? OnResult;

        public static PlacementData Default => new() { Rotation = new(Quaternion.Identity) };
    }
}
