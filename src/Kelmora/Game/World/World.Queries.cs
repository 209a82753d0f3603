using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Terrain;

namespace Kelmora;

// Queries about the land and its bases.
public sealed partial class World
{
    /// <summary>The height of the sea floor for rays. Hits below it don't count.</summary>
    private const float GroundPlane = -2;

    /// <summary>Seconds after an attack during which the squad still counts as being in a fight.</summary>
    private const float DangerSeconds = 4;

    private static readonly Vector3 HighestPlanks = new(0, 5, 0);

    /// <summary>True while a base defends itself against a wave.</summary>
    public bool IsInWave => BattleSystem?.CountBattlesWithNoResult() > 0;

    /// <summary>True while a base defends itself against a wave, or shortly after the squad was attacked.</summary>
    public bool IsInFight => IsInWave || Squad?.GetTimeSinceDanger() < DangerSeconds;

    /// <summary>The point at which a ray hit the world.</summary>
    public struct RaycastHit
    {
        /// <summary>True when the ray hit the land itself, and not something on it.</summary>
        public bool IsTerrain;
        public Vector3 Position;
        public float Distance;
    }

    /// <summary>A point to which units can walk.</summary>
    public struct NavPointHit
    {
        public Vector3 position;
        public Vector3 normal;
        public float distance;
        public Types type;

        public enum Types
        {
            Land = 0,
            Water = 1,
        }
    }

    /// <summary>
    /// True when a plant would be triggered by a soldier at this place, or within the margin around it.
    /// </summary>
    public bool HasPlantAt(Vector3 place, float margin)
    {
        foreach (var entity in _entities)
            if (entity is EBloomSporePlant { IsLive: true, IsActivated: false } plant
                && Vector2.Distance(plant.Position.XZ(), place.XZ()) < plant.TriggerRadius + margin)
                return true;
        return false;
    }

    /// <summary>The strength of the turrets in all active bases.</summary>
    public struct LevelData()
    {
        public int MaxLevel = -1;

        /// <summary>The index of the last active base with a mega turret, or -1.</summary>
        public int MegaLevel = -1;

        /// <summary>The level that a single turret would need to be as strong as all turrets together.</summary>
        public float CumulativeLevel4 = -1;
    }

    private NavSurface? _navigation;

    public static NavAgent HumanAgentFilter => NavAgent.Human;
    public static NavAgent ZombieAgentFilter => NavAgent.Zombie;

    /// <summary>Where units can walk; null until the land is loaded.</summary>
    public NavSurface? Navigation =>
        _navigation ??= TerrainSystem is { IsLoaded: true } terrain ? new NavSurface(terrain) : null;

    public bool Raycast(Ray ray) => Raycast(ray, out _, WorldLayer);

    public bool Raycast(Ray ray, out RaycastHit hit) => Raycast(ray, out hit, WorldLayer);

    public bool Raycast(Ray ray, out RaycastHit hit, int layerMask)
    {
        hit = new RaycastHit { Distance = float.MaxValue };
        if (Colliders.Raycast(ray, layerMask, out var thing) && thing.Point.Y > GroundPlane)
            hit = new RaycastHit { Position = thing.Point, Distance = thing.Distance };

        if (ray.Hit(new Plane(Vector3.UnitY, -GroundPlane), out var distance) && distance < hit.Distance)
            hit = new RaycastHit { IsTerrain = true, Position = ray.At(distance), Distance = distance };

        if (TerrainSystem is { IsLoaded: true } terrain && terrain.Hittest(ray, out var ground, hit.Distance))
        {
            distance = ground.Distance.ToFloat();
            hit = new RaycastHit { IsTerrain = true, Position = ray.At(distance), Distance = distance };
        }
        return hit.Distance < float.MaxValue;
    }

    /// <summary>The height of the ground below the position, or of what stands on it.</summary>
    public float GetHeightAt(Vector3 position)
    {
        var height = GroundPlane;
        if (Colliders.Raycast(new Ray(position, -Vector3.UnitY), WorldLayer, out var thing))
            height = MathF.Max(height, thing.Point.Y);
        if (TerrainSystem is not { IsLoaded: true } terrain)
            return height;
        var ground = terrain.GetHeightAt(position);
        return height <= ground ? ground : height;
    }

    /// <summary>The position on the bare ground, without anything that stands on it.</summary>
    public Vector3 GetLandAt(Vector2 place) => place.AppendY(TerrainSystem?.GetHeightAt(place.AppendY(0)) ?? 0);

    /// <summary>
    /// Finds the nearest point to which people can walk. Returns false when there is none within the range.
    /// </summary>
    public bool SampleNavPosition(Vector3 position, out NavPointHit hit, float range)
    {
        hit = default;
        if (Navigation is null || !Navigation.Sample(position, range, NavAgent.Human, out hit.position))
            return false;
        // The free ground of a base is covered with planks, and people walk on top of them.
        if (Colliders.Raycast(new Ray(hit.position + HighestPlanks, -Vector3.UnitY), WorldLayer, out var floor)
            && floor.Collider.Get<BaseBuildArea>() is not null)
            hit.position = floor.Point;
        hit.normal = TerrainSystem!.HeightMap.ComputeLocalNormalF(TerrainSystem.WorldToCell(hit.position));
        hit.distance = Vector3.Distance(position, hit.position);
        hit.type = hit.position.Y < GroundPlane ? NavPointHit.Types.Water : NavPointHit.Types.Land;
        return true;
    }

    /// <summary>
    /// The nearest point to which people can walk, or the place itself when there is none within the range.
    /// </summary>
    public Vector3 SnapToGround(Vector3 place, float range) => SampleNavPosition(place, out var hit, range) ? hit.position : place;

    public double EstimateIncomePerMinute(Currency? currency)
    {
        double sum = 0;
        if (BaseSegmentSystem is not null)
            for (var i = 0; i < BaseSegmentSystem.ActiveSegmentCount; i++)
                Add(BaseSegmentSystem.ActiveSegments[i].GetIncomePerMinute());
        foreach (var entity in _entities)
            if (entity is IEntityIncome income)
                Add(income.GetIncomePerMinute());
        return sum;

        void Add(ResourceSet income)
        {
            if (!income.IsNone && ReferenceEquals(income.Currency, currency))
                sum += income.Amount;
        }
    }

    public LevelData ComputeCumulativeTurretLevel4()
    {
        var data = new LevelData();
        var sum = 0f;
        var segments = BaseSegmentSystem?.ActiveSegments ?? [];
        for (var i = 0; i < segments.Count; i++)
            foreach (var structure in segments[i].Structures)
            {
                if (structure is ETurretMega { IsPowered: true })
                {
                    data.MegaLevel = Math.Max(data.MegaLevel, i);
                }
                else if (structure is ETurret { IsPowered: true } turret)
                {
                    data.MaxLevel = Math.Max(data.MaxLevel, turret.GlobalLevel);
                    sum += 1L << (2 * turret.GlobalLevel);
                }
            }
        if (sum != 0)
            data.CumulativeLevel4 = MathF.Log(sum) / MathF.Log(4);
        return data;
    }
}
