using Kelmora.Zombies;

namespace Kelmora.Bases;

/// <summary>Lets sleepers attack a building and walk around its outline.</summary>
public struct ZombieTargetable
{
    private int _zombieTargetId;

    public EBuilding? Building { get; private set; }

    public readonly World? World => Building?.World;

    /// <summary>The id of the building as a target; -1 while sleepers don't attack it.</summary>
    public readonly int GetTargetId() => Building is null ? ZTargetSystem.NoTarget : _zombieTargetId;

    public void Initialise(EBuilding building)
    {
        Building = building;
        _zombieTargetId = ZTargetSystem.NoTarget;
    }

    /// <summary>Makes the building a target of the sleepers, or no longer. Does nothing when that is so already.</summary>
    public void RegisterIsZombieTarget(bool enable, ZTargetSystem.TargetTypes type)
    {
        if (Building is null || enable == _zombieTargetId >= 0 || World?.ZombieTargetSystem is not { } targets)
            return;
        var id = Building.SceneObject.InstanceId;
        var obstructions = World.ZombieMapSystem?.ObstructionsMap;
        if (!enable)
        {
            obstructions?.DestroyObstruction(_zombieTargetId);
            targets.RegisterTarget(id, false, null);
            _zombieTargetId = ZTargetSystem.NoTarget;
            return;
        }
        _zombieTargetId = targets.RegisterTarget(id, true, Building as IZombieTarget);
        if (_zombieTargetId < 0)
            return;
        targets.SetTargetData(_zombieTargetId, new() { Type = type, SegmentId = Building.Segment?.SegmentId ?? -1, Location = Building.Position });
        if (obstructions is null)
            return;
        obstructions.AllocateObstruction(_zombieTargetId, isClosedPolygon: true);
        var points = obstructions.RequireObstructionPoints(_zombieTargetId, 4);
        var bounds = Building.LocalBounds;
        points[0] = ToGround(Building.Transform, bounds.XMin, bounds.YMin);
        points[1] = ToGround(Building.Transform, bounds.XMax, bounds.YMin);
        points[2] = ToGround(Building.Transform, bounds.XMax, bounds.YMax);
        points[3] = ToGround(Building.Transform, bounds.XMin, bounds.YMax);
        obstructions.CalculateRange(_zombieTargetId);
    }

    private static Vector2 ToGround(Transform transform, float x, float z)
    {
        var point = transform.PointToWorld(new Vector3(x, 0, z));
        return new(point.X, point.Z);
    }
}
