using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Units;

// A simple car: it goes where it points, is pushed off walls, and lies on its wheels.
public sealed partial class EVehicle
{
    private const float SnapRange = 2;
    private const float HalfProbeLength = 1.4f;
    private const float HalfProbeWidth = 0.3f;
    private const float LeastOvershoot = 0.001f;

    // How far a turret and the car's middle line stay apart, in metres.
    private const float TurretRoom = 1.9f;

    private const float BlockedShare = 0.9f;
    private const float StopSpeed = 0.01f;
    private const float RunOverRange = 2;
    private const float HeadDegreesPerSecond = 400;

    // Against a wall the car turns as fast as if it rolled at this speed. Otherwise it could leave a gap only backwards.
    private const float ShuntSpeed = 6;
    private const float ImpactSpeed = 10;

    private static readonly NavAgent Body = new(0.8f);

    /// <summary>The room that the car needs to drive without touching anything.</summary>
    internal static readonly NavAgent Lane = new(1.5f);

    /// <summary>The room through which the car just fits.</summary>
    internal static readonly NavAgent Gap = new(1.2f);

    private static readonly Vector2[] Probes =
    [
        new(0, HalfProbeLength), new(0, -HalfProbeLength),
        new(-HalfProbeWidth, HalfProbeLength), new(HalfProbeWidth, HalfProbeLength),
        new(-HalfProbeWidth, -HalfProbeLength), new(HalfProbeWidth, -HalfProbeLength),
        new(-HalfProbeWidth, 0), new(HalfProbeWidth, 0),
    ];

    private float _velocity;
    private TimedEvent _velocityInput;
    private TimedEvent _accDelInput;
    private TimedEvent _lastHit;
    private AudioManager.PlayInstance _engineSound;

    /// <summary>The speed along the forward axis, in metres a second; negative backwards.</summary>
    public float Velocity => _velocity;

    private Vector3 Heading => (Transform.Forward with { Y = 0 }).Unit();

    protected override void OnFrame()
    {
        if (World is not { } world)
            return;
        Task?.UpdateTarget(this, ref currentTarget);
        var stick = currentTarget.Location.IsSet ? (currentTarget.Location.Value - Position) with { Y = 0 } : default;
        if (stick.LengthSquared() > 1)
            stick = stick.Unit();
        _velocityInput.SetChecked(currentTarget.Location.IsSet);
        AimForTheDriver();

        var start = (Position, Heading);
        var steering = Steer(stick);
        Drive(world, start, Heading);
        PlaceWheels(world, steering);
        SeatPassengers();
        if (MathF.Abs(_velocity) >= StopSpeed)
            RunOver(world);
        else if (!HasPassengers)
            Enabled = false;
        if (_engineSound.IsValid)
        {
            _engineSound.Pitch = (MathF.Abs(_velocity) / 15 + 1) * 0.8f;
            _engineSound.Position = Position;
        }
    }

    /// <summary>Gives the driver the target at which the player aims.</summary>
    private void AimForTheDriver()
    {
        if (_passengers is not [ESoldier { WeaponBinding: not null } driver, ..])
            return;
        var target = driver.CurrentTarget;
        target.SetTarget(currentTarget.Target.Value);
        driver.OverwriteTarget(target);
    }

    /// <summary>Keeps every passenger in his seat. Passengers look ahead unless they aim.</summary>
    private void SeatPassengers()
    {
        for (var i = 0; i < _passengers.Count; i++)
        {
            var passenger = _passengers[i];
            passenger.Transform.Position = Transform.PointToWorld(Seats[Math.Min(i, Seats.Length - 1)]);
            if (passenger is EUnit { CurrentTarget.Target.IsSet: false })
                passenger.Transform.Rotation = UnitWalker.TurnToward(passenger.Transform.Rotation, Transform.Rotation, HeadDegreesPerSecond * Clock.FrameTime);
        }
    }

    /// <summary>Turns the car and changes its speed. Returns the steering, from -1 to 1.</summary>
    private float Steer(Vector3 stick)
    {
        var forward = Heading;
        var isReversing = Vector3.Dot(stick, forward) < 0;
        var across = stick.Z * forward.X - stick.X * forward.Z;
        var steering = !isReversing ? -across : across <= 0 ? 1 : -1;
        var speed = MathF.Max(MathF.Abs(_velocity), _lastHit.IsSet ? ShuntSpeed * stick.Length() : 0);
        var degrees = speed * steering * TurnSpeed * Clock.FrameTime;
        Transform.LocalRotation *= Turn.About(Vector3.UnitY, degrees);

        var target = (isReversing ? -1 : 1) * stick.Length() * MaxSpeed;
        var isFaster = MathF.Sign(target - _velocity) == (_velocity < 0 ? -1 : 1);
        _accDelInput.SetChecked(isFaster);
        _velocity = Scalar.MoveTowards(_velocity, target, (isFaster ? Acceleration : Deceleration) * Clock.FrameTime);
        return steering;
    }

    private void Drive(World world, (Vector3 Place, Vector3 Forward) start, Vector3 forward)
    {
        var proposed = Transform.PointToWorld(new(0, 0, _velocity * Clock.FrameTime));
        var place = proposed;
        if (world.Navigation is { } navigation)
        {
            if (navigation.Sample(proposed, SnapRange, Body, out var nearest))
                place = nearest;
            place += PushOffWalls(navigation, place, forward);
        }
        foreach (var segment in world.BaseSegmentSystem?.ActiveSegments ?? [])
            foreach (var structure in segment.Structures)
                if (structure is ETurret turret)
                    place = KeepOff(turret.Position, start, place, forward);
        var wanted = (proposed - start.Place) with { Y = 0 };
        var gone = (place - start.Place) with { Y = 0 };
        if (wanted.LengthSquared() > 1e-5f && Vector3.Dot(wanted, gone) / wanted.LengthSquared() is var share and < BlockedShare)
            _velocity = Scalar.Lerp(_velocity, MathF.Max(share, 0) * _velocity, 2 * Clock.FrameTime);
        Transform.Position = place;
    }

    /// <summary>
    /// Moves the car so that no part of it comes nearer to a turret, also by turning. A car on which a turret was placed can still drive
    /// out.
    /// </summary>
    private static Vector3 KeepOff(Vector3 turret, (Vector3 Place, Vector3 Forward) start, Vector3 place, Vector3 forward)
    {
        var away = FindNearest(place, forward);
        var missing = MathF.Min(FindNearest(start.Place, start.Forward).Length(), TurretRoom) - away.Length();
        return missing > 0 ? place + (away.Unit() * missing).Y(0) : place;

        // The way from the turret to the line between the car's nose and tail.
        Vector2 FindNearest(Vector3 middle, Vector3 heading) =>
            (middle + heading * Math.Clamp(Vector3.Dot(turret - middle, heading), -HalfProbeLength, HalfProbeLength) - turret).XZ();
    }

    private Vector3 PushOffWalls(NavSurface navigation, Vector3 place, Vector3 forward)
    {
        var right = new Vector3(forward.Z, 0, -forward.X);
        Vector3 push = default, walls = default;
        var hits = 0;
        foreach (var probe in Probes)
        {
            var end = place + right * probe.X + forward * probe.Y;
            if (!navigation.Raycast(place, end, Body, out var wall, out _))
                continue;
            var overshoot = (end - wall) with { Y = 0 };
            if (overshoot.LengthSquared() < LeastOvershoot)
                continue;
            push -= overshoot;
            walls += wall;
            hits++;
        }
        if (hits == 0)
        {
            _lastHit.Clear();
            return default;
        }
        if (_lastHit.SetChecked())
        {
            var wall = walls / hits;
            var head = MathF.Abs(Vector3.Dot(forward, wall - place));
            HitImpact?.InvokeAt(wall + Vector3.UnitY, MathF.Min(head * MathF.Abs(_velocity) / ImpactSpeed, 1));
        }
        return push / hits;
    }

    private void RunOver(World world)
    {
        if (world.ZombieSystem is not { } zombies || world.ZombieMapSystem is not { } map)
            return;
        var victim = zombies.Resolve(map.GetNearestZombieId(Transform.PointToWorld(Vector3.UnitZ), new ZMapSystem.NearestFilter
        {
            Range = RunOverRange, IncludeIdle = true, IncludeNonAggro = true, SourceRange = float.MaxValue,
        }));
        if (victim < 0 || zombies.DamageZombie(victim, byte.MaxValue) != ZSystem.DamageResults.Death)
            return;
        ZombieThud.Begin().SetPosition(Position).Play();
    }
}
