/*
 * Builds a game with one base per given mode, two turret templates and a recorder in place of real
 * shots. The constructor makes the templates and hands the game a callback, which creates the
 * systems and bases and then calls Prepare when the world is set up. Start runs the game and adds
 * the turret fuser, and only from then on do Base and Bases have content. Tests then furnish a
 * base with slots and beacons, and place copies of the templates in them.
 */
using Kelmora.Bases;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Bases;

/// <summary>A small game with bases, slots and turrets whose shots are only noted.</summary>
internal sealed class BaseWorld : IDisposable
{
    private readonly GameWorld _game = new();
    /// <summary>
    /// Filled by the callback given to the game and not by the constructor, so reading Base before
    /// Start fails on an empty list.
    /// </summary>
    private readonly List<BaseSegment> _made = [];

    public BaseWorld(params BaseSegment.Modes[] bases)
    {
        // Must come before the turrets, because MakeTurret puts this currency into the income of
        // each level.
        Currency = new Currency { Name = "Coins", Flags = Currency.CurrencyFlags.Standard };
        Gun = MakeTurret("gun", "Gun", 0, 2);
        // Gun has two levels, 0 and 1, so the cannon's base level of 2 carries on where the gun
        // ends.
        Cannon = MakeTurret("cannon", "Cannon", 2, 1);
        Gun.Type!.NextUpgrade = Cannon;
        _game.Extend = world =>
        {
            world.BaseSegmentSystem = new SceneObject("Bases", world.SceneObject).Add<BaseSegmentSystem>();
            world.UpgradeSystem = new SceneObject("Upgrades", world.SceneObject).Add<UpgradeSystem>();
            for (var i = 0; i < bases.Length; i++)
            {
                // Bases stand 100 apart along x: base 0 at 0, base 1 at 100. Tests that look up a
                // base by position rely on this spacing.
                var owner = new SceneObject($"base {i}", world.SceneObject) { Transform = { Position = new(i * 100, 0, 0) } };
                _made.Add((BaseSegment)owner.Add(new BaseSegment
                {
                    FileId = $"base{i}", Configuration = new() { InitialMode = bases[i] },
                    TowerWhitelist = ["Gun"]
                }));
            }
            Prepare?.Invoke(_made);
        };
    }

    /// <summary>Called to add things to the bases before the world starts.</summary>
    public Action<IReadOnlyList<BaseSegment>>? Prepare;

    public GameWorld Game => _game;
    public Play Play => _game.Play;
    public World World => _game.World;
    public Currency Currency { get; }

    /// <summary>A turret with two levels; two guns of the second level become a cannon.</summary>
    public ETurret Gun { get; }
    public ETurret Cannon { get; }
    public BaseSegment Base => _made[0];
    public IReadOnlyList<BaseSegment> Bases => _made;

    public BaseWorld Start()
    {
        _game.Start();
        // The fuser and its effect hang on the scene object of Play, so they are added once the
        // game has started.
        var flight = new SceneObject("Flight", Play.SceneObject).Add<FuseEffect>();
        Play.TurretFuse = (TurretFuse)new SceneObject("Fuser", Play.SceneObject).Add(new TurretFuse { FuseEffect = flight });
        return this;
    }

    /// <summary>Adds a slot that takes buildings with one of the keywords.</summary>
    public static ESlotBuilding AddSlot(BaseSegment segment, string id, Vector3 place, int level = -1, params string[] keywords)
    {
        var slot = new SceneObject(id, segment.SceneObject).Add<ESlotBuilding>();
        // The place is relative to the base, so (3, 0, 0) in base 1 ends up at x = 103.
        slot.Transform.LocalPosition = place;
        (slot.FileId, slot.RequiredBaseLevel, slot.KeywordWhitelist) = ($"{segment.FileId}-{id}", level, keywords);
        // Joins the base last, when the slot already has its id, level and keywords. The id
        // carries the base's own as a prefix, as in base0-a, so the same short id can be used in
        // several bases.
        slot.SetContainer(segment);
        return slot;
    }

    /// <summary>
    /// The container must also be a Component, otherwise the cast throws, because its transform is
    /// passed on for the new entity.
    /// </summary>
    public T Put<T>(T template, IEntityContainer container) where T : MonoEntity =>
        MonoEntityExt.Create(template, container, ((Component)container).Transform);

    public EBaseActivator AddBeacon(BaseSegment segment)
    {
        var beacon = new SceneObject("beacon", segment.SceneObject).Add<EBaseActivator>();
        // Replaces the whole list, so a second call for the same base would leave only the newer
        // beacon in it.
        segment.Activators = [beacon];
        beacon.SetContainer(segment);
        return beacon;
    }

    public void Dispose() => _game.Dispose();

    private ETurret MakeTurret(string id, string keyword, int baseLevel, int levels)
    {
        var body = new SceneObject(id);
        var turret = body.Add<ETurret>();
        // One head serves as yaw pivot, pitch pivot and aim pivot, so turning and aiming act on
        // the same transform.
        var head = new SceneObject("Head", body);
        (turret.YawPivots, turret.PitchPivots, turret.AimPivot) = ([head.Transform], [head.Transform], head.Transform);
        turret.ShootEffect = body.Add<Notebook>();
        turret.Type = new TurretType { Name = id, FileId = id, Keywords = [keyword], BaseLevel = baseLevel, LevelCount = levels };
        // There must be one config for each level. Level 0 earns 5 and hits for 2, level 1 earns
        // 10 and hits for 3.
        for (var level = 0; level < levels; level++)
            turret.Type.LevelConfigs.Add(new() { Income = new(Currency, 5 * (level + 1)), IncomeInterval = 10, Range = 12, HitDamage = 2 + level });
        return turret;
    }

    /// <summary>Notes when it was fired, and how much damage its hits did.</summary>
    public sealed class Notebook : ShootEffect
    {
        /// <summary>
        /// Holds the shots still running, which Count and GetInstance expose and Remove shortens.
        /// Shots, by contrast, keeps its entry for each shot after the instance is gone.
        /// </summary>
        private readonly List<Instance> _shots = [];

        public readonly List<(float Time, Vector3 Target)> Shots = [];
        public int Damage;

        public override int Count => _shots.Count;

        public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
        {
            Shots.Add((Clock.Time, target));
            // The intercept is passed on to the instance, which then gets its source, target and
            // start time before it is listed and returned.
            var shot = new SE_Ray.BulletInstance { HitIntercept = intercept };
            shot.InitialiseSource(source);
            shot.InitialiseTarget(target);
            shot.InitialiseTiming(Clock.Time, 0.01f);
            _shots.Add(shot);
            return shot;
        }

        /// <summary>
        /// Only adds to the sum and doesn't call the base method, so a hit reported here takes no
        /// hit points from its target. The mask is ignored.
        /// </summary>
        public override void IssueDamage(GenericTarget target, in DamageEvent damage, GenericTarget.TargetTypes mask) => Damage += damage.Damage;

        public override Instance GetInstance(int index) => _shots[index];
        public override void Remove(Instance instance) => _shots.Remove(instance);
    }
}
