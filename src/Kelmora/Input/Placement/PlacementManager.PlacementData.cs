using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Input;

public partial class PlacementManager
{
    /// <summary>The state of the present placement. Most values also hold the time of their last change.</summary>
    public record struct PlacementData
    {
        /// <summary>The building that is moved; null for a new one.</summary>
        public EBuilding? SourceInstance;

        /// <summary>Where the moved building came from. It goes back there when the placement is cancelled.</summary>
        public IEntityContainer? SourceContainer;

        public Vector3 SourcePosition;
        public Quaternion SourceRotation;

        /// <summary>
        /// The position of the preview: a place where the building fits, if there is one near enough.
        /// </summary>
        public TimedEvent<Vector3> Position;
        public TimedEvent<Quaternion> Rotation;
        public TimedEvent IsValid;

        /// <summary>The building ground on which the building would stand.</summary>
        public TimedEvent<BaseBuildArea> Container;

        /// <summary>The way from <see cref="Position"/> to the point that the player chose.</summary>
        public TimedEvent<Vector3> PositionOver;

        /// <summary>The rotation in quarter turns, 0 to 3.</summary>
        public TimedEvent<int> Orientation;

        /// <summary>Called once, when the placement ends.</summary>
        public Action<BuildResult>? OnResult;

        public static PlacementData Default => new() { Rotation = new(Quaternion.Identity) };
    }
}
