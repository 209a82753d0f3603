using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Persistence;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>The hero of another player, wandering about.</summary>
public sealed class EMPNPC : ENPCBase, IEntityHitPoints
{
    private const float WanderRange = 20;
    private const float WanderRate = 0.5f;
    private const float FollowDistance = 2.5f;
    private const float FollowRange = 5;

    public NetHero? Hero;

    [Authored] private int maxHitPoints = 10;

    private int _hitPoints;
    private Squad? _leader;
    private TaskSoldierAttackMove? _escort;
    private TimedEvent<float> _lastHealthDelta;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;

#pragma warning disable CS0067 // Nothing hurts the heroes of others yet.
    public event Action<bool>? OnDeath;
#pragma warning restore CS0067

    /// <summary>Somebody has hired him.</summary>
    public bool IsFollowing => _leader.IsAlive();

    public int HitPoints => _hitPoints;
    public int MaxHitPoints => maxHitPoints;
    public float TimeSinceHitPointChange => _lastHealthDelta.TimeSinceEvent;
    public bool IsDead => _hitPoints <= 0;

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        _hitPoints = maxHitPoints;
        _lastHealthDelta.Set(0);
    }

    /// <summary>Dresses him as his player did. An outfit that cannot be read leaves him as he is.</summary>
    public void InitialiseHero(NetHero hero)
    {
        Hero = hero;
        if (!Customizations.IsAlive())
            return;
        var look = Customizations.CloneSelf();
        try
        {
            using var document = new JsonBinaryReader(hero.PlayerFitout ?? []);
            look.Serialize(document);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
            look = Customizations.CloneSelf();
        }
        SetCustomizations(look);
    }

    /// <summary>He keeps near the squad that hired him.</summary>
    public void SetFollow(Squad squad)
    {
        Log.Message($"NPC should follow {squad}");
        _leader = squad;
    }

    public override bool GetIsControllable() => !IsDead && base.GetIsControllable();

    protected override void OnFrame()
    {
        if (World is not { } world)
            return;
        if (_leader.IsAlive())
            Escort(world, _leader.Position);
        else if (!Walker.HasPath && Chance.Float() < WanderRate * Clock.FrameTime)
            SetOut(world, Position + new Vector3(Chance.Range(-WanderRange, WanderRange), 0, Chance.Range(-WanderRange, WanderRange)));
        Act();
    }

    /// <summary>Keeps a few steps from the squad, and fights whoever comes near.</summary>
    private void Escort(World world, Vector3 squad)
    {
        var way = (squad - Position) with { Y = 0 };
        var distance = way.Length();
        _escort ??= new(world, Position, AutoAttackRange);
        if (distance > FollowRange)
            _escort.SetLocation(squad - way / distance * FollowDistance);
        _escort.UpdateTarget(this, ref currentTarget);
    }

    private void SetOut(World world, Vector3 goal)
    {
        Walker.Begin(world, Position, goal);
        currentTarget.Clear();
        currentTarget.SetLocation(Walker.Destination);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        _healthBar.Dispose();
    }
}
