using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Words about bases. Without a base they mean all that are lit.
public sealed partial class MissionTasksV2
{
    private static IReadOnlyList<BaseSegment> ActiveBases => Game.Instance?.Play?.World?.BaseSegmentSystem?.ActiveSegments ?? [];

    /// <summary>Whether the base's beacon stands, lit or not: IsTriggered($Hilltop).</summary>
    [ScriptWord("IsTriggered")]
    public sealed class IsTriggered : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(TakeTarget<BaseSegment>(ref arguments, compiler)));

        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is BaseSegment segment && BaseSegment.GetIsTriggered(segment.Mode);
    }

    /// <summary>Waits until the beacon of a base has been raised: AwaitTriggerBase($Hilltop). Meanwhile the squad may do it by itself.</summary>
    [ScriptWord("AwaitTriggerBase")]
    public sealed class AwaitTriggerBase : ICommandInvoke, ICommandSustained, ICommandUserDataObj, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(TakeTarget<BaseSegment>(ref arguments, compiler)));

        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
                Withdraw(context);
            else if (context.GetParameter<object>(0) is BaseSegment { Activators: [var beacon, ..] } && beacon.IsAlive())
                Offer(context, beacon.CreateRepairTask());
        }

        public void Sustain(CommandContext context)
        {
            if (context.GetParameter<object>(0) is BaseSegment segment && segment.IsAlive() && !BaseSegment.GetIsTriggered(segment.Mode))
                context.SetStalled();
        }
    }

    /// <summary>How many bases are lit: GetBaseCount("Activated").</summary>
    [ScriptWord("GetBaseCount")]
    public sealed class GetBaseCount : ICommandValue, ICommandCompiler
    {
        public string Filter = "";

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new GetBaseCount { Filter = TakeName(ref arguments) });

        public EvalVariable GetValue(CommandContext context) => Filter == "Activated" ? ActiveBases.Count : EvalVariable.Invalid;
    }

    /// <summary>A number about a base; of several bases the highest.</summary>
    public abstract class GetBaseXX : ICommandValue, ICommandCompiler
    {
        private const float None = -1;

        public BaseSegment? Segment;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var command = (GetBaseXX)MemberwiseClone();
            command.Segment = arguments.IsAtEnd ? null : TakeVariable<BaseSegment>(ref arguments, compiler);
            return compiler.PushCommand(command);
        }

        public EvalVariable GetValue(CommandContext context)
        {
            if (Segment is not null)
                return GetValue(Segment);
            var most = None;
            foreach (var segment in ActiveBases)
                most = MathF.Max(most, GetValue(segment));
            return most;
        }

        protected abstract float GetValue(BaseSegment segment);
    }

    /// <summary>The level of a base: GetBaseLevel($Shore). The fraction tells how far the next level is.</summary>
    [ScriptWord("GetBaseLevel")]
    public sealed class GetBaseLevel : GetBaseXX
    {
        protected override float GetValue(BaseSegment segment)
        {
            var progress = segment.World?.UpgradeSystem?.GetUpgradeProgress(segment, segment.Level);
            return progress is { Duration: > 0 and var duration, Timer: var timer } ? segment.Level + timer / duration : segment.Level;
        }
    }

    /// <summary>The level of the best turret in a base: GetMaxTurretLevel($Shore).</summary>
    [ScriptWord("GetMaxTurretLevel")]
    public sealed class GetMaxTurretLevel : GetBaseXX
    {
        protected override float GetValue(BaseSegment segment) => segment.GetMaxTurretLevel(poweredOnly: true);
    }

    /// <summary>The level at which a kind of turret begins, to compare with: GetTurretLevel("Welder").</summary>
    [ScriptWord("GetTurretLevel")]
    public sealed class GetTurretLevel : ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushConstant(TurretLevelDialogueCompiler.RequirementData.TakeLevel(ref arguments, compiler));
    }

    /// <summary>The level of the best turret that all turrets and crates of a base could be fused into: GetPotentialTurretLevel($Shore).</summary>
    [ScriptWord("GetPotentialTurretLevel")]
    public sealed class GetPotentialTurretLevel : GetBaseXX
    {
        protected override float GetValue(BaseSegment segment)
        {
            var sum = 0u;
            foreach (var structure in segment.Structures)
                sum += structure is ETurret { IsPowered: true } turret ? 1u << turret.GlobalLevel : structure is ECrate ? 1u : 0;
            return sum == 0 ? -1 : BitOperations.Log2(sum);
        }
    }

    /// <summary>A count in a base; of several bases the sum.</summary>
    public abstract class GetBaseXXCount : ICommandValue, ICommandCompiler
    {
        public BaseSegment? Segment;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var command = (GetBaseXXCount)MemberwiseClone();
            command.Segment = arguments.IsAtEnd ? null : TakeVariable<BaseSegment>(ref arguments, compiler);
            while (!arguments.IsAtEnd)
                command.SetOption(arguments.TakeParameter());
            return compiler.PushCommand(command);
        }

        public EvalVariable GetValue(CommandContext context)
        {
            if (Segment is not null)
                return GetValue(Segment);
            var sum = 0;
            foreach (var segment in ActiveBases)
                sum += GetValue(segment);
            return sum;
        }

        protected abstract int GetValue(BaseSegment segment);
        protected virtual void SetOption(TextParser.Parameter option) { }
    }

    /// <summary>How many turrets stand in a base: GetBaseTurretCount($Shore).</summary>
    [ScriptWord("GetBaseTurretCount")]
    public sealed class GetBaseTurretCount : GetBaseXXCount
    {
        protected override int GetValue(BaseSegment segment) => segment.GetTurretCount(-1, poweredOnly: true);
    }

    /// <summary>How many crates lie in a base; with "openable: true" only those that can be opened now: GetBaseCrateCount($Shore, openable: true).</summary>
    [ScriptWord("GetBaseCrateCount")]
    public sealed class GetBaseCrateCount : GetBaseXXCount
    {
        public bool RequireOpenable;

        protected override int GetValue(BaseSegment segment)
        {
            var count = 0;
            foreach (var structure in segment.Structures)
                if (structure is ECrate crate && (!RequireOpenable || crate.CanBeOpened()))
                    count++;
            return count;
        }

        protected override void SetOption(TextParser.Parameter option)
        {
            if (option.Named.Equals("openable"))
                RequireOpenable = option.Value.TakeBool();
        }
    }
}
