using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Terrain;

namespace Kelmora.Units;

/// <summary>Hovers around the soldier and fires volleys at zombies that come near.</summary>
public sealed class PU_DefenseDrone : PassiveUpgrade, IShootHitIntercept
{
    public const float Deceleration = 5;
    public const float AngleAccel = 360;
    public const float Height = 3;
    public const float Range = 3;

    private const float LoseRange = 20;
    private const float FindRange = 10;
    private const float RestTime = 5;
    private const float Stiffness = 20;
    private const float ShortestLookSqr = 0.1f;

    public ShootEffect? ShootEffect;
    public float FireRate = 4;
    public float Cooldown = 2;
    public Transform? ShootPivot;

    private ShootEffect? _shootEffect;
    private TimedEvent<GenericTarget> _target;
    private TimedEvent<Vector3> _offset;
    private Vector3 _velocity;
    private float _yawVelocity;
    private ShootVolley _volley;

    /// <summary>Binds the drone to a soldier and puts it above him.</summary>
    public override void RegisterBindTo(ESoldier soldier, bool enable)
    {
        base.RegisterBindTo(soldier, enable);
        if (!enable)
            return;
        _offset.SetNoNotify(Vector3.UnitY * Height);
        Transform.Position = soldier.Position + _offset.Value;
    }

    public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
    {
        hit = ShootHit.None;
        return false;
    }

    public void InterceptHit(ShootEffect effect, int index, in ShootHit hit) =>
        World?.IssueDamage(hit.Target, new DamageEvent(1, hit.Position, default, Soldier));

    protected override void OnFrame()
    {
        if (World is not { } world)
            return;
        FindTarget(world);
        var hover = Soldier!.Position + _offset.Value;
        Fly(hover);
        TurnTo(_target.IsSet ? _target.Value.TryGetWorldPosition() ?? hover : hover);
        if (_offset.TimeSinceEvent > RestTime)
        {
            var (sin, cos) = MathF.SinCos(Chance.Float() * MathF.Tau);
            var offset = new Vector3(sin * Range, Height, cos * Range);
            // Of two opposite places it takes the one behind him, as the player sees him.
            if (CameraManager.FindMainCamera() is { } camera && Vector3.Dot(offset with { Y = 0 }, camera.Transform.Forward) < 0)
                offset = offset with { X = -offset.X, Z = -offset.Z };
            // Over other ground it could be inside a house.
            if (world.Navigation?.IsWalkable(Soldier.Position + offset, NavAgent.Human) != false)
                _offset.Set(offset);
        }
        Shoot(world);
    }

    private void FindTarget(World world)
    {
        TargetingHelper.ValidateTarget(ref _target, Transform, Soldier!.EnableAutoAttack ? LoseRange : 0);
        if (_target.IsSet || !Soldier.EnableAutoAttack || world is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return;
        var found = GenericTarget.FromZombieId(zombies, map.GetNearestZombieId(Transform.Position, FindRange));
        if (found.IsValid)
            _target.Set(found);
    }

    private void Fly(Vector3 goal)
    {
        var time = Clock.FrameTime;
        var at = Transform.Position;
        var braking = _velocity * (_velocity.Length() / (2 * Deceleration));
        var acceleration = (goal - (at + braking)) * Stiffness - _velocity;
        if (acceleration.LengthSquared() > Deceleration * Deceleration)
            acceleration = acceleration.Unit() * Deceleration;
        Transform.Position = at + acceleration * (time * time) + _velocity * time;
        _velocity += acceleration * time;
    }

    private void TurnTo(Vector3 goal)
    {
        var step = Clock.FrameTime * AngleAccel;
        var look = (goal - Transform.Position) with { Y = 0 };
        if (look.LengthSquared() > ShortestLookSqr)
        {
            // Where the drone would face if it began to brake its turn now.
            var facing = Turn.About(Vector3.UnitY, _yawVelocity * MathF.Abs(_yawVelocity) / AngleAccel * 0.5f).Rotate(Transform.Forward);
            _yawVelocity += Vector3.Cross(facing, look).Y >= 0 ? step : -step;
        }
        else
        {
            _yawVelocity = Scalar.MoveTowards(_yawVelocity, 0, step);
        }
        Transform.Rotation = Turn.About(Vector3.UnitY, _yawVelocity * Clock.FrameTime) * Transform.Rotation;
    }

    private void Shoot(World world)
    {
        if (!_shootEffect.IsAlive())
            _shootEffect = ShootEffect.IsAlive() ? world.RequireInstance(ShootEffect) : null;
        if (_target.IsSet && _volley.IsReady(Cooldown))
            _volley.Begin();
        while (_volley.TakeDue(FireRate, Level, out _))
            if (_shootEffect is not null && _target is { IsSet: true, Value: var target } && target.TryGetWorldPosition(0) is { } goal)
            {
                var muzzle = (ShootPivot ?? Transform).Position;
                _shootEffect.BeginEffect(new MuzzlePose(muzzle, Turn.Look(goal - muzzle)), goal, this).DamageMask = GenericTarget.TargetTypes.AllEnemy;
            }
    }
}
