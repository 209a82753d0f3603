using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Persistence;

namespace Kelmora.Units;

/// <summary>A stand where the hero shoots at tins: ten a round, high and fast hits count most.</summary>
public sealed partial class EFiringRange : MonoEntity, IInteractableEnabled, IInteractable, IShootHitIntercept
{
    private const int DummiesPerRound = 10;
    private const float DummyDelay = 1;

    /// <summary>A hit this near to the top of a dummy, in metres, counts as the best.</summary>
    private const float TopHeight = 0.2f;

    private const float ScoreOffset = 0.5f;

    private static readonly Vector3 FirstAim = new(0, 1.5f, 8);

    /// <summary>Where the other soldiers of the squad watch, behind the camera.</summary>
    private static readonly Vector3 Onlookers = new(-2, 0, -3);

    private static readonly Vector2 AimLow = new(-4, 0);
    private static readonly Vector2 AimHigh = new(4, 2);

    /// <summary>Marks the range while no soldier shoots there.</summary>
    public Transform? InteractParticles;

    public Transform InteractPoint = null!;

    /// <summary>Where the shooter stands. The aim is kept in its space.</summary>
    public Transform StandPivot = null!;

    public List<EFiringRangeItem> Dummies = [];
    public CrossSceneReference<UIFiringRange>? FiringRangeUI;

    /// <summary>The camera whose picture the page shows.</summary>
    public Camera? Camera;

    public LightSnapshot? LightOverride;
    public Leaderboard? Leaderboard;

    [NotAuthored] public ScoringData Scoring;
    [NotAuthored] public ScoreHistoryData ScoreHistory;

    // Drones and other helpers, and heroes of other players, switched off for the session because they would get into the picture.
    private readonly List<PassiveUpgrade> _helpers = [];
    private readonly List<EMPNPC> _neighbours = [];

    private TimedEvent<UIFiringRange> _session;
    private TimedEvent _round;
    private Vector3 _aim = FirstAim;
    private Routine? _sequence;
    private UpdateBinding _updateBinding;

    /// <summary>The sum of the scores in the running round, and how many hits they come from.</summary>
    public record struct ScoringData(float SumScore, float DivScore);

    /// <summary>The scores of rounds since the game was started.</summary>
    public record struct ScoreHistoryData(float BestScore, float LastScore);

    /// <summary>The open page of the range; null when it is closed.</summary>
    public UIFiringRange? Session => _session.Value;

    public float TimeSinceSession => _session.TimeSinceEvent;
    public ESoldier? Soldier => Session.IsAlive() ? Session.Source : null;
    public bool IsRoundActive => _round.IsSet;
    public float TimeSinceRound => _round.TimeSinceEvent;

    /// <summary>The point in the world at which the shooter aims.</summary>
    public Vector3 Aim => StandPivot.PointToWorld(_aim);

    public bool CanInteract(MonoEntity? source) => source is ESoldier;

    public Vector3 GetInteractPosition(MonoEntity? source) => InteractPoint.Position;

    /// <summary>Opens the range's page. The hero shoots, whichever soldier was there first.</summary>
    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        Game.Instance?.PlayUI?.ShowThere(source, task, async () => (FiringRangeUI is { } page ? await page : null)?.InitialiseAndShow(
            this, source is ESoldier && World?.Soldier is { IsDead: false } hero ? hero : source as ESoldier)).Forget();
    }

    /// <summary>Called when the page opens or closes.</summary>
    public void RegisterActivation(UIFiringRange page, bool enable)
    {
        if (InteractParticles is not null)
            InteractParticles.SceneObject.Active = !enable;
        PutHelpersAside(enable);
        var lighting = LightOverride is null ? null : World?.TimeOfDay;
        if (!enable)
        {
            lighting?.EndOverride(LightOverride!);
            EndRound();
            _session.Clear();
            return;
        }
        StopSequence();
        _session.Set(page);
        _aim = FirstAim;
        Soldier?.SetTask(new TaskMove(StandPivot.Position));
        foreach (var other in World?.Squad?.Soldiers ?? [])
            if (!ReferenceEquals(other, Soldier))
                other.SetTask(new TaskMove(StandPivot.PointToWorld(Onlookers)) { Silent = true });
        lighting?.BeginOverride(LightOverride!, 1);
    }

    public void BeginRound()
    {
        EndRound();
        _round.Set();
        _sequence = Run(PlayRound());
        if (Soldier is { } soldier)
            soldier.ProcessState += Soldier_ProcessState;
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, OnUpdate);
    }

    /// <summary>Ends the round and reports the best score so far.</summary>
    public void EndRound()
    {
        _round.Clear();
        StopSequence();
        if (Soldier is { } soldier)
            soldier.ProcessState -= Soldier_ProcessState;
        foreach (var dummy in Dummies)
            dummy.State.Set(EFiringRangeItem.States.Idle);
        Leaderboard?.NotifyScoreAchieved((long)(ScoreHistory.BestScore * Leaderboard.MultiplierBase));
    }

    /// <summary>Moves the aim, in metres.</summary>
    public void InputRotation(float deltaX, float deltaY) => _aim = new(
        Clamp(_aim.X + deltaX, AimLow.X, AimHigh.X), Clamp(_aim.Y + deltaY, AimLow.Y, AimHigh.Y), _aim.Z);

    /// <summary>Aims at what lies under a point of the screen, as the range's camera sees it.</summary>
    public void InputAim(Vector2 screen)
    {
        if (Camera is null)
            return;
        var ray = Camera.ScreenRay(screen);
        var (from, to) = (StandPivot.PointToLocal(ray.Origin), StandPivot.PointToLocal(ray.At(1)));
        if (to.Z <= from.Z)
            return;
        var place = from + (to - from) * ((_aim.Z - from.Z) / (to.Z - from.Z));
        InputRotation(place.X - _aim.X, place.Y - _aim.Y);
    }

    public void InputShoot() => Soldier?.WeaponBinding?.PerformShot(Aim, this);

    public bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit)
    {
        hit = ShootHit.None;
        if (!Colliders.Raycast(ray, -1, out var met))
            return false;
        hit = new ShootHit(met.Collider.GetAbove<EFiringRangeItem>(), met.Point, met.Distance, 1);
        return true;
    }

    public void InterceptHit(ShootEffect effect, int index, in ShootHit hit)
    {
        if (hit.Target.Component is not EFiringRangeItem dummy)
            return;
        // Dummies that stand there before the round fall when hit, but do not count.
        if (dummy.State == EFiringRangeItem.States.Idle)
            dummy.State.Set(EFiringRangeItem.States.Sunken);
        if (dummy.State != EFiringRangeItem.States.Risen)
            return;
        var score = Score(dummy.Transform.PointToLocal(hit.Position).Y, dummy.Height, dummy.State.TimeSinceEvent);
        Scoring = new(Scoring.SumScore + score, Scoring.DivScore + 1);
        dummy.State.Set(EFiringRangeItem.States.Sunken);
        if (World?.Effects?.NumberDisplayPool is { } numbers)
            numbers.Allocate().Begin(hit.Position - effect.GetInstanceDirection(effect.GetInstance(index), Clock.Time) * ScoreOffset, score, Color.White, "0%");
    }

    /// <summary>The score of a hit, from 0 to 1. High hits count most, and every second of waiting costs a lot.</summary>
    public static float Score(float hitHeight, float dummyHeight, float seconds) =>
        Scalar.Clamp01(hitHeight / (dummyHeight - TopHeight)) / (1 + seconds * seconds);

    protected override void OnDestroy() => _updateBinding.Dispose();

    private void PutHelpersAside(bool enable)
    {
        if (enable)
        {
            World?.GetBelow(_helpers);
            World?.MPNPCSystem?.GetActiveHeroes(_neighbours);
        }
        foreach (var helper in (Component[])[.. _helpers, .. _neighbours])
            if (helper.IsAlive())
                helper.SceneObject.Active = !enable;
        if (!enable)
        {
            _helpers.Clear();
            _neighbours.Clear();
        }
    }

    private static float Clamp(float value, float low, float high) => value < high ? MathF.Max(value, low) : high;

    /// <summary>Keeps the soldier's weapon raised.</summary>
    private void Soldier_ProcessState(ESoldier soldier, ref ESoldier.FrameState state) => state.RequireLayer1 = true;

    private IEnumerator<Wait> PlayRound()
    {
        yield return Wait.Until(() => Soldier?.Task is null);
        foreach (var dummy in Dummies)
            dummy.State.Set(EFiringRangeItem.States.Sunken);
        Scoring = default;
        for (var i = 0; i < DummiesPerRound && Dummies.Count > 0; i++)
        {
            var dummy = Dummies[Chance.Range(0, Dummies.Count)];
            yield return Wait.Seconds(DummyDelay);
            dummy.State.Set(EFiringRangeItem.States.Risen);
            yield return Wait.Until(() => dummy.State != EFiringRangeItem.States.Risen);
        }
        var score = Scoring.SumScore / MathF.Max(Scoring.DivScore, 1);
        ScoreHistory = new(MathF.Max(ScoreHistory.BestScore, score), score);
        // The page may end the round, and with it this routine.
        _sequence = null;
        Session?.NotifyComplete();
    }

    private void StopSequence()
    {
        _sequence?.Stop();
        _sequence = null;
    }
}
