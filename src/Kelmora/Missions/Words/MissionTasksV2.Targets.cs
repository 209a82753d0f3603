using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words that find characters and places, and that place and turn characters.
public sealed partial class MissionTasksV2
{
    public sealed class GetPlayer : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(context.GetVariable<Squad>());
    }

    /// <summary>An address that is looked up each time it is used: DynamicResolve(ActiveSegment). It can't contain names of the mission.</summary>
    [ScriptWord("DynamicResolve")]
    public sealed class DynamicResolve(string path, Type? type) : ICommandValue, ICommandCompiler
    {
        public DynamicResolve() : this("", null)
        {
        }

        public string Path { get; } = path;
        public Type? Type { get; } = type;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new DynamicResolve(arguments.S, compiler.Expression.RequiredType));

        public EvalVariable GetValue(CommandContext context) =>
            EvalVariable.CreateAny(MissionCompiler.Require(null).RequireTarget(new TextParser(Path), Type, null));
    }

    /// <summary>Shows a film while its block is open: Cinematic($Film). The block ends when the film is over or skipped.</summary>
    [ScriptWord("Cinematic")]
    public sealed class BeginCinematic : ICommandInvoke, ICommandSustained, ICommandCompiler
    {
        public CinematicBase? Cinematic;

        private static CinematicManager? Manager => Game.Instance?.Coordinator?.CinematicManager;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new BeginCinematic { Cinematic = TakeVariable<CinematicBase>(ref arguments, compiler) });

        public void Register(CommandContext context, bool enable)
        {
            if (enable && Cinematic.IsAlive())
                Manager?.BeginCinematic(Cinematic);
            else if (!enable && Cinematic is not null && Manager is { } manager && ReferenceEquals(manager.BoundCinematic, Cinematic))
                manager.EndCinematic();
        }

        public void Sustain(CommandContext context)
        {
            if (Cinematic.IsAlive() && Manager is { } manager && !ReferenceEquals(manager.BoundCinematic, Cinematic))
                context.LeaveBlock();
        }
    }

    /// <summary>Puts a character at a place, facing as the place does: WarpToLocation($Engineer, $Wing).</summary>
    [ScriptWord("WarpToLocation")]
    public sealed class WarpToLocation : ICommandInvokeOnce, ICommandCompiler
    {
        public Transform? Agent;
        public Transform? Target;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(new WarpToLocation
        {
            Agent = TakeVariable<Transform>(ref arguments, compiler), Target = TakeVariable<Transform>(ref arguments, compiler),
        });

        public void Invoke(CommandContext context)
        {
            if (!Agent.IsAlive() || !Target.IsAlive())
                return;
            Agent.Position = Target.Position;
            Agent.Rotation = Target.Rotation;
        }
    }

    /// <summary>Puts a character into a base, a vehicle or the open land.</summary>
    [ScriptWord("SetContainer", typeof(IEntityTaskable), typeof(IEntityContainer))]
    public sealed class SetContainer : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (context.GetParameter<object>(0) is MonoEntity entity && entity.IsAlive())
                entity.SetContainer(context.GetParameter<object>(1) as IEntityContainer);
        }
    }

    /// <summary>
    /// Whether a character is within so many metres of a place, 1 if no number is given: IsAtLocation($Hero, $YardGate, 30).
    /// </summary>
    [ScriptWord("IsAtLocation")]
    public sealed class IsAtLocation : ICommandValue, ICommandCompiler
    {
        public Transform? Target;
        public float Range = 1;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var agent = compiler.CompileArgument(ref arguments, typeof(Transform));
            var command = new IsAtLocation { Target = TakeTarget<Transform>(ref arguments, compiler) };
            command.Range = arguments.TakeParameter().Value.TakeFloat(command.Range);
            return compiler.PushCommand(command, 1, agent);
        }

        public EvalVariable GetValue(CommandContext context)
        {
            if (VariableCollection.ConvertReference<Transform>(context.GetParameter<object>(0)) is not { } agent || !agent.IsAlive() || !Target.IsAlive())
                return EvalVariable.Invalid;
            // While the script passes what is done already, the squad counts as having been there. On a mission that it has left, it counts
            // as absent.
            var soldier = agent.SceneObject.Get<ESoldier>();
            if (Self(context) is { } mission && (mission.IsPassing || mission.IsUnattended) && soldier is not null)
                return mission.IsPassing;
            // A fallen soldier counts as being where the others are.
            var place = soldier is { IsDead: true, Squad: { } squad } ? squad.GetPosition() : agent.Position;
            return Vector3.DistanceSquared(place, Target.Position) < Range * Range;
        }
    }

    /// <summary>Lets a character play an animation while its block is open: PlayAnimation($RockFall, "Burn").</summary>
    [ScriptWord("PlayAnimation")]
    public sealed class PlayAnimation : ICommandInvoke, ICommandLoud, ICommandCompiler
    {
        private const string Rest = "Idle";

        public IEntityAnimatable? Animatable;
        public string Name = "";

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new PlayAnimation { Animatable = TakeVariable<IEntityAnimatable>(ref arguments, compiler), Name = TakeName(ref arguments) });

        public void Register(CommandContext context, bool enable)
        {
            if (!Animatable.IsAlive())
                return;
            if (enable)
                Animatable.PlayAnimation(Name);
            else if (Animatable.IsPlayingAnimation(Name))
                Animatable.PlayAnimation(Rest);
        }
    }

    /// <summary>Turns a character to another one, and waits until that is done: FaceTarget($Engineer, Player).</summary>
    [ScriptWord("FaceTarget")]
    public sealed class FaceTarget : ICommandSustained, ICommandLoud, ICommandCompiler
    {
        private const float DegreesPerSecond = 400;
        private const float Faced = 0.999f;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(this, 2,
            compiler.PushObject(TakeTarget<MonoEntity>(ref arguments, compiler)) + compiler.PushObject(TakeTarget<MonoEntity>(ref arguments, compiler)));

        public void Sustain(CommandContext context)
        {
            if (context.GetParameter<object>(0) is not MonoEntity entity || GenericTarget.FromComponent(entity).TryGetWorldPosition() is not { } from
                || GenericTarget.FromComponent(context.GetParameter<object>(1) as MonoEntity).TryGetWorldPosition() is not { } to)
                return;
            var wanted = Turn.Look((to - from) with { Y = 0 });
            entity.Transform.Rotation = UnitWalker.TurnToward(entity.Transform.Rotation, wanted, DegreesPerSecond * Clock.FrameTime);
            if (MathF.Abs(Quaternion.Dot(wanted, entity.Transform.Rotation)) < Faced)
                context.SetStalled();
        }
    }
}
