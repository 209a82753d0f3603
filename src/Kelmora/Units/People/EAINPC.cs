using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Units;

/// <summary>A person with an order of his own. Without one he can roam and look for a fight.</summary>
public class EAINPC : ENPCBase, IEntityTaskable, IValueContainer, IInstructionCompiler
{
    private const float RoamRange = 5;
    private const float SnapRange = 10;
    private const float Room = 0.9f, FromRim = 2.5f;
    private const float FacingDegreesPerSecond = 400;
    private const float FacedDegrees = 1;

    /// <summary>True when the person roams without an order and fights the zombies that he meets.</summary>
    public bool EnableAutoAI;

    private Task? _task;
    private Task? _roamTask;
    private float _arrived, _rest;

    public Task? Task => _task;

    /// <summary>Gives the person an order. While a game loads, he is put at its goal at once.</summary>
    public virtual void SetTask(Task? task)
    {
        if (task is not null)
        {
            currentTarget.Clear();
            if (Play is { LoadState: Play.LoadStates.Loading })
            {
                task.UpdateTarget(this, ref currentTarget);
                if (currentTarget.Location.IsSet)
                {
                    Transform.Position = currentTarget.Location.Value;
                    currentTarget.ClearLocation();
                }
            }
        }
        var old = _task;
        _task = task;
        old?.RegisterSource(this, false);
        task?.RegisterSource(this, true);
    }

    public override void SetContainer(IEntityContainer? container)
    {
        base.SetContainer(container);
        if (container is null)
            SetTask(null);
    }

    public override void SetNPCContainer(INPCContainer? container)
    {
        base.SetNPCContainer(container);
        SetTask(null);
    }

    public void SetAttackTarget(GenericTarget target) => currentTarget.SetTarget(target);
    public void SetMoveTarget(Vector3 location) => currentTarget.SetLocation(location);
    public void ClearMoveTarget() => currentTarget.ClearLocation();

    /// <summary>Turns the person a little in each frame. True once he faces that way.</summary>
    public bool RotateToFacing(Quaternion rotation)
    {
        Transform.Rotation = UnitWalker.TurnToward(Transform.Rotation, rotation, FacingDegreesPerSecond * Clock.FrameTime);
        var (at, wanted) = ((Transform.Forward with { Y = 0 }).Unit(), (rotation.Rotate(Vector3.UnitZ) with { Y = 0 }).Unit());
        return at == default || wanted == default
            || MathF.Acos(Math.Clamp(Vector3.Dot(at, wanted), -1, 1)) * Scalar.ToDegrees <= FacedDegrees;
    }

    public virtual EvalVariable GetValue(ref TextParser name) => default;

    /// <summary>Recognises the word SetAttackTarget and throws: scripts cannot use it yet.</summary>
    public virtual CompileResult Compile(ref TextParser parser, RoutineCompiler compiler) =>
        parser.Match("SetAttackTarget") ? throw new NotImplementedException("SetAttackTarget") : default;

    protected override void OnFrame()
    {
        if (!IsRegistered || World is null)
            return;
        if (EnableAutoAI && (_task is null || ReferenceEquals(_task, _roamTask)))
        {
            // Between two walks, the person stands and looks about.
            if (_task?.GetTaskScore(this) > 0)
                _arrived = Clock.Time;
            else if (Clock.Time >= _arrived + _rest)
            {
                _task = _roamTask = Roam(World);
                _rest = Chance.Range(6f, 12f);
            }
        }
        if (_task is not null)
            _task.UpdateTarget(this, ref currentTarget);
        else if (NPCContainer is { } container)
            currentTarget.SetLocation(container.GetNPCGoal(this).Position);
        Act();
    }

    private TaskSoldierAttackMove Roam(World world)
    {
        // A person with a place of his own stays near it: on the floor of his base, behind the row of the others, and not inside anything.
        var (home, facing) = NPCContainer?.GetNPCGoal(this) ?? (Position, Transform.Rotation);
        var homeBase = NPCContainer is null ? null : world.GetBaseSegment(home);
        var goal = home;
        for (var tries = 12; tries > 0 && goal == home; tries--)
            if (world.SampleNavPosition(home + Chance.InSphere() * RoamRange, out var hit, SnapRange) && (homeBase is null || HasRoom(homeBase, hit.position)))
                goal = hit.position;
        return new TaskSoldierAttackMove(world, goal, AutoAttackRange) { IncludeNonAggro = true };

        bool HasRoom(BaseSegment segment, Vector3 place) => Vector3.Dot(home - place, facing.Rotate(Vector3.UnitZ)) > Room
            && segment.Contains(place + (place - segment.Position).Unit() * FromRim)
            && Colliders.OverlapSphere(place + Vector3.UnitY, Room, -1, [null]) == 0;
    }
}
