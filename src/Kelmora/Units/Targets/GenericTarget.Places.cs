using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Units;

// Where a target is, and whether it still lives.
public readonly partial struct GenericTarget
{
    private const float EntityHeight = 0.5f;
    private const float PersonHeight = 1;
    private const float NearestDepth = 1;
    private const float PackedUnit = 0.25f;
    private const float AimDistance = 9;

    /// <summary>True while the target lives; a group of zombies lives as long as one of them does.</summary>
    public bool IsAlive => Component switch
    {
        null => false,
        ZSystem zombies => Context is IReadOnlyList<uint> ids ? FindZombie(zombies, ids, 0) != ZSystem.InvalidZombieId : !zombies.IsDead(Id),
        IEntityHitPoints { HitPoints: <= 0 } => false,
        Component component => component.SceneObject.IsLive,
        Transform transform => transform.SceneObject.IsLive,
        _ => true,
    };

    /// <summary>
    /// The place of the target; null when it has none. Of a group, -1 asks for the middle, and a number for that one of its
    /// living members.
    /// </summary>
    public Vector3? TryGetWorldPosition(int index = -1)
    {
        switch (Component)
        {
            case Transform transform:
                return transform.Position;
            case ZSystem zombies when Context is IReadOnlyList<uint> ids:
                return GetZombiesPosition(zombies, ids, index);
            case ZSystem zombies:
                return zombies.IsDead(Id) ? null : zombies.GetZombie(Id).Position + Vector3.UnitY * PersonHeight;
            case ZSpawnSystem spawns:
                using (var ids = GetSpawnedZombies(spawns))
                    return ids.Count > 0 ? GetZombiesPosition(spawns.ZombieSystem!, ids, index) : null;
            case MonoEntity entity:
                return entity.Position + Vector3.UnitY * entity.AimHeight;
            case BaseSegment segment:
                return segment.Transform.Position;
            case IEntityPosition place:
                return place.Position + Vector3.UnitY * EntityHeight;
            case UIJoystick stick:
                return GetAimPosition(stick);
            case PathDisplay:
                return (Context as PathDisplay.Instance)?.Destination;
            case World:
                return new Vector3(Id >> 12 & 0xFFF, Id >> 24, Id & 0xFFF) * PackedUnit;
            default:
                return null;
        }
    }

    /// <summary>The place of the target, or zero when it has none.</summary>
    public Vector3 GetWorldPosition(int index = -1) => TryGetWorldPosition(index) ?? default;

    /// <summary>The place on the screen in pixels, with its depth. A target beside or behind the camera counts as just before it.</summary>
    public Vector3? GetScreenPosition(int index = -1)
    {
        if ((Component as Transform ?? (Component as Component)?.Transform) is RectTransform rectangle
            && rectangle.SceneObject.GetAbove<Canvas>() is { } canvas)
            return new Vector3(canvas.WorldToScreen(rectangle.Position), NearestDepth);
        if (TryGetWorldPosition(index) is not { } position || CameraManager.FindMainCamera() is not { } camera)
            return null;
        var forward = camera.Transform.Forward;
        var depth = Vector3.Dot(position - camera.Transform.Position, forward);
        return camera.WorldToScreen(depth < NearestDepth ? position + forward * (NearestDepth - depth) : position);
    }

    /// <summary>One target out of a group; any other target is returned as it is.</summary>
    public GenericTarget GetSingular(int index = 0)
    {
        switch (Component)
        {
            case ZSystem zombies when Context is IReadOnlyList<uint> ids:
                return FromZombieId(zombies, FindZombie(zombies, ids, index));
            case ZSystem zombies:
                return zombies.IsDead(Id) ? None : this;
            case ZSpawnSystem spawns:
                using (var ids = GetSpawnedZombies(spawns))
                    return ids.Count > 0 ? FromZombieId(spawns.ZombieSystem!, FindZombie(spawns.ZombieSystem!, ids, index)) : None;
            default:
                return this;
        }
    }

    public World? GetWorld() => Component switch
    {
        IWorldItem item => item.World,
        SystemBase system => system.World,
        _ => null,
    };

    /// <summary>
    /// The point at which a stick aims: ahead of the squad in that direction, or the squad itself while the stick is at rest.
    /// </summary>
    private static Vector3? GetAimPosition(UIJoystick stick)
    {
        if (Game.Instance is not { Play: { Squad: { } squad } play })
            return null;
        return squad.Position + Vector3.UnitY * EntityHeight + TaskTwinStick.GetWay(play, stick.Value) * AimDistance;
    }

    /// <summary>The zombies of the spawner that the context names. The caller has to dispose of the list.</summary>
    private StaticList<uint> GetSpawnedZombies(ZSpawnSystem spawns)
    {
        var ids = new StaticList<uint>();
        if (spawns.GetSpawnerIdForCollection(Context as TransformCollection) is >= 0 and var spawner)
            spawns.GetSpawnedZombies(spawner, ids);
        return ids;
    }

    /// <summary>The id of the n-th living zombie, or that of no zombie.</summary>
    private static uint FindZombie(ZSystem zombies, IReadOnlyList<uint> ids, int index)
    {
        for (var i = 0; i < ids.Count; i++)
            if (!zombies.IsDead(ids[i]) && index-- <= 0)
                return ids[i];
        return ZSystem.InvalidZombieId;
    }

    private static Vector3? GetZombiesPosition(ZSystem zombies, IReadOnlyList<uint> ids, int index)
    {
        var sum = Vector3.Zero;
        var count = 0;
        for (var i = 0; i < ids.Count; i++)
        {
            if (zombies.IsDead(ids[i]))
                continue;
            var position = zombies.GetZombie(ids[i]).Position + Vector3.UnitY * PersonHeight;
            if (count == index)
                return position;
            sum += position;
            count++;
        }
        return count > 0 && index < 0 ? sum / count : null;
    }
}
