using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

// The parts that only some bases have.
internal sealed partial class BaseBuilder
{
    private const float FenceDistance = 4.5f;

    /// <summary>
    /// The distance from the rim to the middle of the sleepers whom turrets hold up, and from there to their edge.
    /// </summary>
    private const float HordeDistance = 9, HordeSize = 6;

    // How much room the view needs behind a tall lamp or boss, which covers the ground there.
    private const float BehindLamp = 6, BehindBoss = 8;

    private static SceneObject? _pickets;

    private SceneObject? _lampRoom;

    /// <summary>Adds a fence along the rim, beginning at an angle.</summary>
    public void AddFence(string id, float fromAngle, int pieces)
    {
        var radius = _plan.Pad.Radius + FenceDistance;
        var step = 2 * MathF.Asin(Defences.PicketLength / 2 / radius) / Scalar.ToRadians;
        var nodes = new SplineBase.Node[pieces + 1];
        for (var i = 0; i <= pieces; i++)
        {
            var place = OnLand(At(fromAngle + i * step, radius));
            nodes[i] = i < pieces ? new(place, Vector3.UnitZ, i + 1) : new(place, Vector3.UnitZ);
        }
        var owner = _root.Joint($"Fence {id}", OnLand(At(fromAngle + pieces * step / 2, radius)));
        var line = (SplineBase)owner.Add(new SplineBase { Space = SplineBase.Spaces.World });
        line.Nodes = Array.ConvertAll(nodes, node => node with { Position = _root.Transform.PointToWorld(node.Position) });
        var fence = new EFenceSpline
        {
            Sound_Hit = SoundTable.Find("knock"), Sound_Break = SoundTable.Find("box breaks"),
            FileId = $"{_plan.Id}-{id}",
            BaseSegments = [Segment],
            Spline = line,
            Segments = owner.Joint("Pieces", default).Transform,
            Placement = SplinePlacer.Placer.Default with { Prefab = (_pickets ??= MakePickets()).Transform, Axis = SplinePlacer.Directions.X },
        };
        owner.Add(fence);
        fence.GenerateInstances();
        Keep(fence);
    }

    /// <summary>Adds a gate that is open once all of its bases are lit.</summary>
    public void AddGate(string id, Vector3 place, float yaw, params BaseSegment[] others)
    {
        var owner = _root.Joint($"Gate {id}", OnLand(place), yaw);
        owner.Part("Posts", Defences.GatePosts());
        AddGateLamps(place, yaw);
        var obstacle = (NavObstacle)owner.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(3.8f, 2, 0.8f), Enabled = false });
        var fence = new EFence
        {
            Sound_Hit = SoundTable.Find("knock"), Sound_Break = SoundTable.Find("box breaks"),
            FileId = $"{_plan.Id}-{id}",
            BaseSegments = [Segment, .. others],
            Visuals = owner.Part("Wings", Defences.Gate()).Transform,
            Obstacle = obstacle,
            Depth = 2.3f,
        };
        owner.Layer = Layers.Pick;
        owner.Add(new BoxCollider { Centre = new(0, 1, 0), Size = new(4, 2, 1) });
        owner.Add(fence);
        Keep(fence);
    }

    public void AddBunker(string id, float angle)
    {
        var bunker =
            Place(new EBunker { FileId = $"{_plan.Id}-{id}", Type = Assets.Find<BuildingType>(Structures.Bunker) }, $"Bunker {id}",
                OnLand(At(angle, _plan.Pad.Radius + 5)), angle + _plan.Yaw);
        var body = bunker.SceneObject;
        body.Layer = Layers.Pick;
        body.Part("Sandbags", Defences.BunkerSandbags());
        // A soldier raises the bunker. It then stands until it is destroyed.
        var (hull, built) = (body.Joint("Hull", default), body.Joint("Built", default));
        hull.Part("Loaf", Defences.Bunker(Palette.Rust));
        built.Part("Loaf", Defences.Bunker(Palette.Squad));
        built.Active = false;
        bunker.Construction.Visibility = [new(hull, BuildStates.Unbuilt | BuildStates.Building), new(built, BuildStates.Built)];
        bunker.LEDs = new Renderer[BaseSegment.LevelCount - 1];
        for (var i = 0; i < bunker.LEDs.Length; i++)
            bunker.LEDs[i] = Same(built, "Level", Beacons.LevelLamp, new(0.39f - i * 0.26f, 1.5f, 1.24f)).Get<MeshRenderer>()!;
        bunker.Animator = (Engine.Animation.Animator)body.Add(new Engine.Animation.Animator { Controller = Sinking });
        body.Add(new BoxCollider { Centre = new(0, 0.9f, 0), Size = new(3.4f, 1.8f, 2.6f) });
        body.Add(new NavObstacle { Centre = new(0, 0.9f, 0), Size = new(3.2f, 1.8f, 2.4f) });
    }

    /// <summary>
    /// Adds ground outside the rim, on which anything can be built. Buildings there face the beacon, because the land
    /// falls away behind it.
    /// </summary>
    public void AddFreeGround(float angle, float width, float depth, int level)
    {
        var ground = _root.Joint("Free ground", At(angle, _plan.Pad.Radius + depth / 2 + 0.8f) + Floor, angle + _plan.Yaw + 180);
        ground.Part("Terrace", Defences.Terrace(width + 1, depth + 1));
        ground.Layer = Layers.World;
        ground.Add(new BoxCollider { Centre = new(0, -0.06f, 0), Size = new(width + 1, 0.12f, depth + 1) });
        ground.Add(new BaseBuildArea
        {
            BaseSegment = Segment,
            RequiredLevel = level,
            Nodes = [new(new(-width / 2, depth / 2)), new(new(width / 2, depth / 2)), new(new(width / 2, -depth / 2)), new(new(-width / 2, -depth / 2))],
        });
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            _outside.Add(ground.Transform.LocalPosition + ground.Transform.LocalRotation.Rotate(new(side * width / 2, 0, -depth / 2)));
    }

    /// <summary>Adds a building that stands there once the base was lit.</summary>
    public void AddWithLight(EBuilding template, Vector3 place, float yaw) =>
        Place(new ETemplateSpawner { BuildingTemplate = template }, $"Place of {template.Name}", place, yaw);

    /// <summary>Puts a hostile turret into a slot.</summary>
    public void AddHostile(int slot) => Put(Turrets.Riveter, _turretSlots[slot]);

    /// <summary>
    /// Adds the great lamp, which is locked until the strongest turrets are fused into it. It has a view of its own.
    /// </summary>
    public void AddGreatLamp(float angle)
    {
        _lampRoom = _root.Joint("Lamp room", At(angle, _plan.Pad.Radius + 0.6f) + Floor);
        var lamp = Template.Instantiate(Turrets.GreatLamp, _lampRoom, active: true);
        lamp.FileId = $"{_plan.Id}-lamp";
        _outside.Add(_lampRoom.Transform.LocalPosition + new Vector3(0, 0, BehindLamp));
        _entities.Add(lamp);
    }

    /// <summary>Opens the fog around a place in sight of the base, lit or dark.</summary>
    public void AddSight(Vector3 place, int range)
    {
        var reveal = new BaseLOSReveal { BaseSegment = Segment };
        reveal.Conditions[0] = new() { RequiredFlags = BaseSegment.ModesFlags.Disabled | BaseSegment.ModesFlags.Activated, Data = new(0, range) };
        _root.Joint("Look-out", OnLand(place)).Add(reveal);
    }

    /// <summary>Adds a lamp away from the rim, which is lit a moment later than the others.</summary>
    public void AddFarLamp(Vector3 place)
    {
        var post = Same(_root, "Lamp post", BaseGround.LampPost, OnLand(place));
        var light = post.Joint("Light", new(0, 2, 0));
        Same(light, "Glass", BaseGround.LampGlass, new(0, -0.4f, 0));
        light.Add(new Lamp { Reach = 9 });
        LightLater(post, light);
    }

    /// <summary>Adds lamps on the posts of a gate, which are dark as long as the base is.</summary>
    public void AddGateLamps(Vector3 place, float yaw)
    {
        var posts = _root.Joint("Gate lamps", OnLand(place), yaw);
        LightLater(posts, posts.Part("Glass", Defences.GateLamps()));
    }

    private void LightLater(SceneObject post, SceneObject light)
    {
        light.Active = false;
        var follow = new BaseTargetEnable { BaseSegment = Segment, Target = light };
        follow.Conditions[0].Data = new(2.4f, true);
        post.Add(follow);
    }

    /// <summary>Makes the first view wider from a level on.</summary>
    private void AddWiderView(BaseSegmentStage stage, int level, float distance, float pitch)
    {
        var turn = Turn.Euler(pitch, 0, 0);
        var view = stage.SceneObject.Joint("Wider camera", -turn.Rotate(new(0, 0, distance)));
        view.Transform.LocalRotation = turn;
        var wide = (Camera)view.Add(new Camera { FieldOfView = 45, Enabled = false });
        var choose = new BaseCamera { BaseSegment = Segment, BaseStage = stage };
        choose.Conditions =
        [
            new() { RequiredFlags = BaseSegment.ModesFlags.Activated, Data = new(stage.Camera, stage.ViewablePolygon) },
            new() { RequiredFlags = BaseSegment.ModesFlags.Activated, RequiredLevel = level,
                Data = new(wide, AddFrame(stage.SceneObject.Joint("Wider frame", default), wide, distance)) },
        ];
        stage.SceneObject.Add(choose);
    }

    /// <summary>
    /// During a wave, makes the view include the places where turrets hold the horde up, on each of its roads.
    /// </summary>
    private void AddWaveView(BaseSegmentStage stage, Waves.Row[] waves)
    {
        var near = stage.ViewablePolygon!;
        var roads = HordeRoads.GetPlacesBefore(Segment, _plan.Pad.Radius + HordeDistance);
        stage.SceneObject.Add(new WaveView { Segment = Segment, Stage = stage, Near = near, ByWave = Array.ConvertAll(waves, Frame) });

        ViewablePolygon Frame(Waves.Row wave)
        {
            var nodes = new List<PolygonGradient2D.Node>(near.Nodes);
            for (var i = 0; i < Math.Min(wave.Roads, roads.Length); i++)
                foreach (var side in (ReadOnlySpan<Vector2>)[new(-1, -1), new(1, -1), new(-1, 1), new(1, 1)])
                    nodes.Add(new((roads[i] - _root.Transform.Position).XZ() + side * HordeSize
                        + new Vector2(0, wave.Boss is null || side.Y < 0 ? 0 : BehindBoss)));
            return (ViewablePolygon)stage.SceneObject.Joint("Wave frame", default)
                .Add(new ViewablePolygon { SourceCamera = near.SourceCamera, Nodes = [.. nodes] });
        }
    }

    /// <summary>Saves a fence with the world, because no base knows the points of one.</summary>
    private void Keep(EFence fence)
    {
        _entities.Add(fence);
        foreach (var level in Segment.LevelConfigurations)
            level.WallHP = Math.Max(level.WallHP, fence.Construction.TotalBuildPoints);
        Save(fence);
    }

    /// <summary>Saves an entity with the world, after the data of the base itself.</summary>
    private void Save(MonoEntity entity)
    {
        var world = _play.World!;
        world.SerializableEntities = [.. world.SerializableEntities, entity];
    }

    private Vector3 OnLand(Vector3 local)
    {
        var place = _root.Transform.PointToWorld(local);
        return _play.World!.TerrainSystem is { } land ? local with { Y = land.GetHeightAt(place) - _root.Transform.Position.Y } : local;
    }

    private static SceneObject MakePickets()
    {
        var piece = new SceneObject("Piece");
        piece.Part("Pickets", Defences.Pickets());
        return piece;
    }
}
