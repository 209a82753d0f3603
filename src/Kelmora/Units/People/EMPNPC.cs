using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Persistence;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Units;

/// <summary>The hero of another player, wandering about.</summary>
public sealed class EMPNPC : ENPCBase, IEntityHitPoints
{
    private const float WanderRange = 20;
    private const float WanderRate = 0.5f;

    public NetHero? Hero;

    [Authored] private int _maxHitPoints = 10;

    private int _hitPoints;
    private Squad? _leader;
    private Vector3 _place;
    private TaskSoldierAttackMove? _escort;
    private TimedEvent<float> _lastHealthDelta;
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;

#pragma warning disable CS0067 // Never raised: nothing hurts the heroes of other players yet.
    public event Action<bool>? OnDeath;
#pragma warning restore CS0067

    /// <summary>True when a squad has hired the hero.</summary>
    public bool IsFollowing => _leader.IsAlive();

    /// <summary>
    /// Where the hero stands beside the squad that hired him: on its side of every wall. For a squad inside a beacon, on the ground near it.
    /// </summary>
    public Vector3 PlaceInSquad => World!.Navigation!.IsWalkable(_leader!.Position, NavAgent.Human)
        ? World.Navigation.Move(_leader.Position, _leader.Position + _place, NavAgent.Human) : World.SnapToGround(_leader.Position + _place, _place.Length());

    public int HitPoints => _hitPoints;
    public int MaxHitPoints => _maxHitPoints;
    public float TimeSinceHitPointChange => _lastHealthDelta.TimeSinceEvent;
    public bool IsDead => _hitPoints <= 0;

    public override void Initialise(MonoEntity? template)
    {
        base.Initialise(template);
        _hitPoints = _maxHitPoints;
        _lastHealthDelta.Set(0);
    }

    /// <summary>Dresses the hero as his player did. An outfit that cannot be read leaves him as he is.</summary>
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

    /// <param name="place">The place of the hero relative to the squad; no other hired hero has the same.</param>
    public void SetFollow(Squad squad, Vector3 place)
    {
        Log.Message($"NPC should follow {squad}");
        _leader = squad;
        _place = place;
    }

    public override bool GetIsControllable() => !IsDead && base.GetIsControllable();

    protected override void OnFrame()
    {
        if (World is not { } world)
            return;
        if (IsFollowing)
            Escort(world);
        else if (!Walker.HasPath && Chance.Float() < WanderRate * Clock.FrameTime)
            SetOut(world, Position + new Vector3(Chance.Range(-WanderRange, WanderRange), 0, Chance.Range(-WanderRange, WanderRange)));
        Act();
    }

    /// <summary>Lets the hero keep his place and fight the zombies that come near, unless the squad's own automatic fire is off.</summary>
    private void Escort(World world)
    {
        _escort ??= new(world, Position, AutoAttackRange);
        _escort.SetLocation(PlaceInSquad);
        _escort.UpdateTarget(this, ref currentTarget);
        if (_leader!.DisableAutoAttack)
            currentTarget.SetTarget(GenericTarget.None);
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
