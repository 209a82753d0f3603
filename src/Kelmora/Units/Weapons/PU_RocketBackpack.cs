using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>Sits on the soldier's back and fires small rockets out of its tubes, each at a target of its own.</summary>
public sealed class PU_RocketBackpack : PassiveUpgrade, IShootHitIntercept
{
    private const float LoseRange = 20;
    private const float AheadRange = 20;
    private const float LookAhead = 5;
    private const float AimTime = 0.2f;

    public CustomizableItem? VisualItem;
    public ShootEffect? ShootEffect;
    public Transform[] ShootPivots = [];
    public float Cooldown = 3;
    public float FireRate = 4;
    public float DamageRange = 2;
    public float AttackRange = 6;
    public int Damage = 3;

    private ShootEffect? _shootEffect;
    private TimedEvent<GenericTarget>[] _targets = [];
    private ShootVolley _volley;

    public override void RegisterBindTo(ESoldier soldier, bool enable)
    {
        base.RegisterBindTo(soldier, enable);
        if (VisualItem is not null)
            soldier.WearItem(VisualItem, enable);
    }

    public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
    {
        hit = ShootHit.None;
        return false;
    }

    public void InterceptHit(ShootEffect effect, int index, in ShootHit hit) =>
        World?.IssueDamageArea(new DamageEvent(Damage, hit.Position, default, Soldier), DamageRange, GenericTarget.TargetTypes.AllEnemy);

    protected override void OnFrame()
    {
        if (World is not { } world)
            return;
        Transform.Position = Soldier!.Position;
        Transform.Rotation = Soldier.Transform.Rotation;
        if (_targets.Length != ShootPivots.Length)
            _targets = new TimedEvent<GenericTarget>[ShootPivots.Length];
        var hasAimed = false;
        for (var i = 0; i < _targets.Length; i++)
        {
            FindTarget(world, ShootPivots[i], ref _targets[i]);
            hasAimed |= _targets[i].IsSet && _targets[i].TimeSinceEvent > AimTime;
        }
        if (!_shootEffect.IsAlive())
            _shootEffect = ShootEffect.IsAlive() ? world.RequireInstance(ShootEffect) : null;
        if (hasAimed && _volley.IsReady(Cooldown))
            _volley.Begin();
        // A tube without a target misses its turn.
        while (_volley.TakeDue(FireRate, Level * ShootPivots.Length, out var number))
            if (_shootEffect is not null && _targets[number % _targets.Length] is { IsSet: true, Value: var target }
                && target.TryGetWorldPosition(0) is { } goal)
            {
                var tube = ShootPivots[number % ShootPivots.Length];
                _shootEffect.BeginEffect(tube, goal, this).DamageMask = GenericTarget.TargetTypes.AllEnemy;
            }
    }

    private void FindTarget(World world, Transform tube, ref TimedEvent<GenericTarget> target)
    {
        TargetingHelper.ValidateTarget(ref target, Transform, Soldier!.EnableAutoAttack ? LoseRange : 0);
        if (target.IsSet || !Soldier.EnableAutoAttack || world is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return;
        var found = GenericTarget.FromZombieId(zombies, map.GetNearestZombieId(tube.PointToWorld(new(0, 0, LookAhead)), new ZMapSystem.NearestFilter
        {
            Range = AheadRange,
            SourcePosition = Soldier.Position,
            SourceRange = AttackRange,
        }));
        if (found.IsValid)
            target.Set(found);
    }
}
