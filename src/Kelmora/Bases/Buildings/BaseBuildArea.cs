using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

/// <summary>Ground of a base on which buildings are placed freely, cell by cell.</summary>
[StandIn]
public partial class BaseBuildArea : PolygonSmooth2D, IEntityContainerSegmented, IPoweredSource
{
    public BaseSegment? BaseSegment;

    /// <summary>Only kinds that carry it may stand here.</summary>
    public string Keyword = "";

    public int RequiredLevel;

    /// <summary>Where a building fits, nearest to what was asked for.</summary>
    public readonly record struct LocationData(Vector3 Position, int Rotation, float Distance2)
    {
        public bool IsValid => Distance2 != float.MaxValue;
    }

    public BaseSegment? Segment => BaseSegment;
    public World? World => BaseSegment?.World;
    public IEntityContainer? Container => BaseSegment;
    public bool IsRegistered => true;
    public virtual bool IsPowered => false;

    public void RegisterEntity(MonoEntity entity, bool enable) { }
    public virtual void RegisterOnPowered(IEntityOnPowered listener, bool enable) { }
    public virtual bool CanBuildType(EBuilding building) => string.IsNullOrEmpty(Keyword) || building.Type?.HasKeyword(Keyword) == true;
    public virtual LocationData GetNearestValidLocation(EBuilding building, Vector3 position, int orientation) =>
        new(position, orientation, float.MaxValue);
    public virtual void RegisterBuilding(EBuilding building, bool enable) { }

    public static Vector2 GetForward(int rotation) => (rotation & 3) switch
    {
        0 => new(0, 1),
        1 => new(1, 0),
        2 => new(0, -1),
        _ => new(-1, 0),
    };
}
