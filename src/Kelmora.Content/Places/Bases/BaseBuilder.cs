using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

/// <summary>Lays out a base by its plan: the beacon in the middle, buildings around it, turrets at the rim.</summary>
internal sealed partial class BaseBuilder
{
    private const float BuildingRing = 0.48f;
    private const float TurretRing = 0.777f;
    private const float FacingCamera = 180;

    /// <summary>The distance from which the whole floor is in view.</summary>
    private const float WholeDistance = 42;

    /// <summary>The least distance for a view of the whole base. A nearer view shows only a part of it.</summary>
    private const float LeastWholeDistance = 36;

    private const float RampLength = 4;
    private const int Corners = 6;

    private static readonly Vector3 Floor = new(0, BaseGround.Height, 0);

    private static readonly Dictionary<string, Mesh> Shapes = [];

    private readonly Play _play;
    private readonly BasePlan _plan;
    private readonly SceneObject _root;
    private readonly List<MonoEntity> _entities = [];
    private readonly List<ESlotBuilding> _turretSlots = [];
    private readonly List<BaseLights.LampPost> _lamps = [];
    private readonly BaseLights _lights;

    /// <summary>The parts that become dark with the base: its floor, and the places marked on it.</summary>
    private readonly List<Renderer> _floor = [];

    /// <summary>Places beyond the rim that belong to the base, and have to be visible with it.</summary>
    private readonly List<Vector3> _outside = [];

    public BaseBuilder(Play play, BasePlan plan)
    {
        _play = play;
        _plan = plan;
        _root = new SceneObject($"{plan.Name} base", play.World!.SceneObject);
        _root.Transform.Position = new(plan.Pad.Place.X, plan.Pad.Height, plan.Pad.Place.Y);
        Segment = (BaseSegment)_root.Add(new BaseSegment { FileId = plan.Id });
        _lights =
            new BaseLights { Segment = Segment, Radius = plan.Pad.Radius, Sound_Lamp = SoundTable.Find("lamp"), Sound_Power = SoundTable.Find("lamps go on") };
        AddGround();
        AddLevels();
        AddBeacon();
        AddSlots();
    }

    public BaseSegment Segment { get; }
    public SceneObject Root => _root;

    /// <summary>
    /// A place around the middle of the base, in its own direction: the angle 0 is away from the ramp.
    /// </summary>
    public Vector3 At(float angle, float distance) => Turn.Euler(0, angle + _plan.Yaw, 0).Rotate(new(0, 0, distance));

    /// <summary>
    /// Finishes the base. Its entities enter the world in the order of the list, containers before what they hold.
    /// </summary>
    public BaseSegment Build()
    {
        if (_plan.CrateInterval > 0)
            AddDelivery();
        AddViews();
        _lights.Lamps = [.. _lamps];
        _lights.Floor = [.. _floor];
        _root.Add(_lights);
        var world = _play.World!;
        world.StaticEntities ??= world.SceneObject.Add<WorldProxy>();
        world.StaticEntities.StaticEntities = [.. world.StaticEntities.StaticEntities, .. _entities];
        return Segment;
    }

    public T Place<T>(T entity, string name, Vector3 place, float yaw = 0) where T : MonoEntity
    {
        var owner = _root.Joint(name, place, yaw);
        owner.Add(entity);
        _entities.Add(entity);
        return entity;
    }

    /// <summary>Adds something that stands there from the beginning, as a copy of its template.</summary>
    public T Put<T>(T template, MonoEntity holder) where T : MonoEntity
    {
        var copy = Template.Instantiate(template, holder.SceneObject, active: true);
        _entities.Add(copy);
        return copy;
    }

    /// <summary>Adds the first crate, which is there when the player lights the base.</summary>
    public void AddFirstCrate() => Put(Crates.Turret, _turretSlots[0]).ItemTemplate = Turrets.Popgun;

    /// <summary>Adds a part that looks the same in every base: its shape is made once.</summary>
    private static SceneObject Same(SceneObject parent, string name, Func<ModelMaker> shape, Vector3 place = default)
    {
        if (!Shapes.TryGetValue(name, out var mesh))
            Shapes[name] = mesh = shape().Build(name);
        var part = parent.Joint(name, place);
        part.Add(new MeshFilter { Mesh = mesh });
        part.Add(new MeshRenderer { Materials = Surfaces.Lit });
        return part;
    }

    private void AddGround()
    {
        var floor = _root.Part("Floor", BaseGround.Floor(_plan.Pad.Radius), default, _plan.Yaw);
        _floor.Add(floor.Get<MeshRenderer>()!);
        for (var corner = 0; corner < Corners; corner++)
            AddLamp(At(corner * 60 + 30, _plan.Pad.Radius * 0.93f) + Floor);
        var neglect = _root.Joint("Neglect", Floor);
        BaseGround.Overgrow(neglect, _plan.Pad.Radius, (int)_plan.Pad.Place.X);
        _lights.Neglect = [neglect];
        var outline = new PolygonGradient2D.Node[Corners];
        for (var corner = 0; corner < Corners; corner++)
        {
            var place = At(corner * 60 + 30, _plan.Pad.Radius + 1.5f);
            outline[corner] = new(new(place.X, place.Z));
        }
        Segment.Bounds = (PolygonGradient2D)_root.Add(new PolygonGradient2D { Nodes = outline });
    }

    private void AddLamp(Vector3 place)
    {
        var post = Same(_root, "Lamp post", BaseGround.LampPost, place);
        var glass = Same(post, "Glass", BaseGround.LampGlass, new(0, 1.6f, 0));
        var light = (Lamp)post.Joint("Light", new(0, 2.1f, 0)).Add(new Lamp { Reach = 10, Enabled = false });
        _lamps.Add(new(glass, light));
    }

    private void AddLevels()
    {
        var coins = Assets.Find<Currency>(Money.Coins);
        float[] upgrades = [30, 60, 90, 120, 120];
        Segment.LevelConfigurations = new BaseSegmentConfiguration[BaseSegment.LevelCount];
        for (var level = 0; level < BaseSegment.LevelCount; level++)
            Segment.LevelConfigurations[level] = new()
            {
                Name = $"{_plan.Name} {level + 1}",
                PassiveIncomePerMinute = new(coins, _plan.CoinsAMinute[level]),
                UpgradeDuration = upgrades[level],
                CoreHP = _plan.BeaconPoints,
                TurretBonusDamage = 0.1f * level,
            };
        Segment.Configuration = new()
        {
            Name = _plan.Name,
            Description = _plan.Description,
            Way = _plan.Way,
            Label = _plan.Name,
            Icon = Look.Icons.Base,
            InitialMode = _plan.Begins,
            LOSRange = _plan.Sight,
            HasCrateDelivery = _plan.CrateInterval > 0,
        };
        Segment.TowerWhitelist = [_plan.Home];
        Segment.StoreContext = _root.Add<StoreContext_BaseSegment>();
        Segment.StoreContext.AvailableItems = [.. StoreItems.ForBases];
        Segment.StoreContext.DefaultPurchased = [StoreItems.NightShift];
        Segment.StoreContext.RegisterSustainedModification(new PlainCrates(Turrets.GetLowestLevel(_plan.Home)), true);
    }

    private void AddBeacon()
    {
        var beacon =
            Place(new EBaseActivator { FileId = $"{_plan.Id}-beacon", EnablePlayerActivation = _plan.IsRaisedByHand, EnableMobOnActivation = _plan.CallsMob },
                "Beacon", Floor, FacingCamera);
        var body = beacon.SceneObject;
        body.Layer = Layers.Pick;
        beacon.Type = Assets.Find<BuildingType>(Structures.Beacon);
        beacon.Construction.TotalBuildPoints = _plan.BeaconPoints;
        var bell = _plan.Name.ToLowerInvariant();
        beacon.Sound_Activated = SoundTable.Find(SoundTable.BeaconBells + bell);
        beacon.Sound_Deactivated = SoundTable.Find("beacon falls");
        beacon.Sound_Upgrading = SoundTable.Find("upgrade");
        beacon.Sound_Activating = SoundTable.Find("hammer");
        beacon.Sound_Hit = SoundTable.Find("struck");
        beacon.Sound_BattleComplete = SoundTable.Find(SoundTable.WonBells + bell);
        Same(body, "Foot", Beacons.Foot);

        // The mast is folded until a soldier raises it. The tower stands once it is built.
        var mast = body.Joint("Mast", default);
        mast.Joint("Hinge", new(0, 0.6f, 0), pitch: 74).Part("Pole", Beacons.Mast());
        var tower = body.Joint("Tower", default);
        var storeys = new Transform[Beacons.Storeys];
        for (var i = 0; i < storeys.Length; i++)
        {
            var storey = Same(tower, $"Storey{i}", () => Beacons.Storey(i), new(0, Beacons.TopOf(i), 0));
            AddHandle(storey, 1);
            storeys[i] = storey.Transform;
        }
        var top = tower.Joint("Top", new(0, Beacons.TopOf(1), 0));
        Same(top, "Cage", Beacons.Cage);
        AddHandle(top, 1.6f);
        var glass = Same(top, "Light", Beacons.Light, new(0, 0.72f, 0));
        tower.Active = false;
        beacon.Construction.Visibility = [new(mast, BuildStates.Unbuilt | BuildStates.Building), new(tower, BuildStates.Built)];
        _lights.Storeys = storeys;
        _lights.Top = top.Transform;
        _lamps.Add(new(glass, (Lamp)body.Joint("Glow", new(0, 3.4f, 0)).Add(new Lamp { Reach = 14, Enabled = false })));

        // The first level has no lamp.
        beacon.LEDs = new Renderer[BaseSegment.LevelCount - 1];
        for (var i = 0; i < beacon.LEDs.Length; i++)
            beacon.LEDs[i] = Same(body, "Level", Beacons.LevelLamp, new(0.39f - i * 0.26f, 0.56f, 1.3f)).Get<MeshRenderer>()!;
        // The movement is also used when the beacon is mended, while the tower hides the mast.
        beacon.Animator = (Animator)body.Add(new Animator { Controller = Raising });
        body.Add(new BoxCollider { Centre = new(0, 1.3f, 0), Size = new(3.2f, 2.8f, 3.2f) });

        // The part can be pressed up to its full height.
        static void AddHandle(SceneObject part, float height)
        {
            part.Layer = Layers.Pick;
            part.Add(new BoxCollider { Centre = new(0, height / 2, 0), Size = new(1.7f, height, 1.7f) });
        }
        body.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(2.4f, 2, 2.4f) });
        beacon.EmitterPivot = top.Transform;
        beacon.Part_EnableWhenActive = Template.Instantiate(Bursts.Embers, top, active: false);
        Segment.Activators = [beacon];

        _lights.Ring = Flat(BaseShapes.Ring(), 0.12f);
        _lights.Column = Flat(BaseShapes.Column(), 0.6f);
    }

    private Transform Flat(Mesh shape, float height)
    {
        var thing = _root.Joint(shape.Name, Floor with { Y = Floor.Y + height });
        var renderer = thing.Add<MeshRenderer>();
        renderer.Mesh = shape;
        renderer.Material = BaseShapes.Surface;
        renderer.CastShadows = false;
        thing.Active = false;
        return thing.Transform;
    }

    private void AddSlots()
    {
        var radius = _plan.Pad.Radius;
        var levels = new int[_plan.BuildingSlots[^1]];
        for (var i = 0; i < levels.Length; i++)
            levels[i] = OpensAt(_plan.BuildingSlots, i);
        _entities.AddRange(BuildingSlots.Build(Segment, Floor.Y, radius * BuildingRing, _plan.Factor, levels));
        for (var i = 0; i < _plan.TurretSlots[^1]; i++)
        {
            // The slots near the ramp come first, because the sleepers come from there.
            var angle = (ReadOnlySpan<float>)[157.5f, 202.5f, 112.5f, 247.5f, 67.5f, 292.5f, 22.5f, 337.5f];
            var slot = AddSlot($"t{i}", At(angle[i], radius * TurretRing), angle[i] + _plan.Yaw, _plan.TurretSlots, i, new(2.6f, 0.5f, 2.6f));
            slot.KeywordWhitelist = i < _plan.CrateSlots && _plan.CrateInterval > 0 ? [_plan.Home, Crates.Keyword] : [_plan.Home];
            _turretSlots.Add(slot);
        }
        foreach (var entity in _entities)
            if (entity is ESlotBuilding)
                entity.GetBelow(_floor, includeOff: true);
    }

    private ESlotBuilding AddSlot(string id, Vector3 place, float yaw, int[] openByLevel, int number, Vector3 size)
    {
        var slot = Place(new ESlotBuilding
        {
            FileId = $"{_plan.Id}-{id}",
            RequiredBaseLevel = OpensAt(openByLevel, number),
            CostMultiplier = _plan.Factor,
            IncomeMultiplier = _plan.Factor,
        }, $"Slot {id}", place + Floor, yaw);
        var body = slot.SceneObject;
        body.Layer = Layers.Pick;
        Same(body, "Mark", BaseGround.TurretSlot);
        body.Add(new SlotAnimator { Slot = slot, LockedClip = Closes, AvailableClip = Opens });
        body.Add(new BoxCollider { Centre = new(0, 0.1f, 0), Size = size });
        slot.PulseEffect = body.AddPulse();
        var reach = body.Joint("Reach", default);
        reach.Layer = Layers.Slots;
        reach.Add(new SphereCollider { Radius = 1.2f });
        return slot;
    }

    /// <summary>The first level at which the place with this number is open.</summary>
    private static int OpensAt(int[] byLevel, int number) => Array.FindIndex(byLevel, count => count > number);

    private void AddDelivery()
    {
        var landing = OnLand(At(200, _plan.Pad.Radius + 2.5f)) + new Vector3(0, 0.1f, 0);
        var entry = Place(new ESlotCrateEntry(), "Crate entry", landing);
        Same(entry.SceneObject, "Pallet", BaseGround.Pallet);
        Save(Segment.Deliveries = Place(new EFactory
        {
            FileId = $"{_plan.Id}-deliveries", CrateSpawnSlot = entry, CrateTemplate = Crates.Turret, BaseInterval = _plan.CrateInterval,
            HeadStart = _plan.HasCrateReady ? _plan.CrateInterval : 0,
        }, "Deliveries", landing));
        var home = _root.Joint("Drone home", At(196, _plan.Pad.Radius + 5) + new Vector3(0, 0.6f, 0)).Transform;
        var drone = Place(new EDrone { CrateEntry = entry, HomingPivot = home }, "Drone", home.LocalPosition);
        drone.Pivot = drone.SceneObject.Joint("Hook", new(0, -1.5f, 0)).Transform;
        drone.SceneObject.Add(new SoundOnTheMove { Sound = SoundTable.Find("drone") });
        drone.Sound_Drop = SoundTable.Find("crate lands");
        Drones.Colander(drone.SceneObject);
    }

    /// <summary>Adds the views: the whole, the buildings, the turrets.</summary>
    private void AddViews()
    {
        var stages = _root.Add<BaseSegmentStages>();
        stages.Stages =
        [
            AddView(stages, "Base", WholeDistance, 56, new(0, 0, -1)),
            AddView(stages, "Buildings", 33, 62, new(0, 0, 2)),
            AddView(stages, "Turrets", 36, 56, new(0, 0, -2), isTurret: true),
        ];
        AddWiderView(stages.Stages[0], 2, 46, 56);
        AddWaveView(stages.Stages[2], Array.FindAll(Waves.Rows, row => row.Base == _plan.Id));
        if (_lampRoom is not null)
            stages.Stages = [.. stages.Stages, AddView(stages, _lampRoom, 34, 27, new(0, 4.5f, 0))];
        stages.MaxStageId = stages.Stages.Length - 1;
        stages.BattleStageId = 2;
        Segment.Stages = stages;
        Segment.ExitPoints = [AddExit("Ramp", 180, RampLength), AddExit("Far side", 0, 3)];
    }

    /// <summary>
    /// Adds an exit. It faces away from the base, because a soldier who leaves walks on in that direction.
    /// </summary>
    private Transform AddExit(string name, float angle, float outside) => _root.Joint(name, At(angle, _plan.Pad.Radius + outside), angle + _plan.Yaw).Transform;

    private BaseSegmentStage AddView(BaseSegmentStages stages, string name, float distance, float pitch, Vector3 focus, bool isTurret = false) =>
        AddView(stages, _root.Joint(name, default), distance, pitch, focus, isTurret);

    private BaseSegmentStage AddView(BaseSegmentStages stages, SceneObject view, float distance, float pitch, Vector3 focus, bool isTurret = false)
    {
        var turn = Turn.Euler(pitch, 0, 0);
        var camera = view.Joint("Camera", focus - turn.Rotate(new(0, 0, distance)));
        camera.Transform.LocalRotation = turn;
        var lens = (Camera)camera.Add(new Camera { FieldOfView = 45, Enabled = false });
        return (BaseSegmentStage)view.Add(new BaseSegmentStage
        {
            Parent = stages,
            StageName = view.Name,
            IsTurret = isTurret,
            Camera = lens,
            ViewablePolygon = AddFrame(view, lens, distance),
        });
    }

    /// <summary>Adds the floor of the base to a view, which keeps it beside panels that cover a part of the screen.</summary>
    private ViewablePolygon AddFrame(SceneObject view, Camera lens, float distance)
    {
        var isWhole = distance >= LeastWholeDistance;
        var nodes = new PolygonGradient2D.Node[Corners];
        for (var corner = 0; corner < nodes.Length; corner++)
            nodes[corner] = new(At(corner * 60 + 30, isWhole ? _plan.Pad.Radius : _plan.Pad.Radius * distance / WholeDistance).XZ());
        // A view of the whole base also shows the ramp, by which the sleepers come.
        if (isWhole)
            nodes = [.. nodes, new(At(180, _plan.Pad.Radius + RampLength).XZ()),
                .. _outside.ConvertAll(static place => new PolygonGradient2D.Node(place.XZ()))];
        else
            // The roofs at the back reach so far up.
            nodes = [.. nodes, new(new(0, _plan.Pad.Radius * distance / WholeDistance + 3))];
        return (ViewablePolygon)view.Add(new ViewablePolygon { SourceCamera = lens, Nodes = nodes });
    }

    /// <summary>The movement of a slot that becomes available: it grows to its full size.</summary>
    private static AnimationClip Opens { get; } = new AnimationClip("Opens", 0.4f)
        .Scale("Mark", (0, new(0.4f, 1, 0.4f)), (0.28f, new(1.08f, 1, 1.08f)), (0.4f, Vector3.One));

    private static AnimationClip Closes { get; } = new AnimationClip("Closes", 0.3f).Scale("Mark", (0, Vector3.One), (0.3f, new(0.4f, 1, 0.4f)));

    private static AnimatorController Raising { get; } = MakeRaising();

    /// <summary>Keeps a bunker in the ground until a soldier raises it.</summary>
    private static AnimatorController Sinking { get; } = MakeSinking();

    private static AnimatorController MakeSinking()
    {
        var sinking = new AnimatorController("Bunker").Add("Raise", ParameterKind.Bool).Add("Active", ParameterKind.Bool);
        var layer = sinking.AddLayer("Hull");
        var down = layer.State("Down", new AnimationClip("Sunk", 0.5f).Move("Hull", (0, new(0, -1, 0)), (0.5f, new(0, -1, 0))));
        var up = layer.State("Up", new AnimationClip("Rises", 0.8f).Move("Hull", (0, new(0, -1, 0)), (0.8f, default)), "Raised");
        layer.Change(down, up, 0).When("Raise");
        layer.Change(up, down, 0.4f).Unless("Raise");
        return sinking;
    }

    private static AnimatorController MakeRaising()
    {
        var raising = new AnimatorController("Beacon").Add("Raise", ParameterKind.Bool).Add("Upgrading", ParameterKind.Bool).Add("Active", ParameterKind.Bool);
        var layer = raising.AddLayer("Mast");
        var down = layer.State("Down", new AnimationClip("Folded", 0.5f).Turn("Hinge", (0, new(74, 0, 0)), (0.5f, new(74, 0, 0))));
        // The mast rises slowly, so that a beacon can't be mended while it is being struck.
        var up = layer.State("Up", new AnimationClip("Stands up", 2.4f).Turn("Hinge", (0, new(74, 0, 0)), (1.8f, new(-6, 0, 0)), (2.4f, default)), "Raised");
        layer.Change(down, up, 0).When("Raise");
        layer.Change(up, down, 0.4f).Unless("Raise");
        return raising;
    }
}
