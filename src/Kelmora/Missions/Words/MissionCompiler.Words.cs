using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// The words with which a script speaks of its own mission. Behind a "!" their effect remains.
public sealed partial class MissionCompiler
{
    private static MissionInstanceV2? Self(CommandContext context) => context.Context as MissionInstanceV2;

    /// <summary>Lets the script run ahead before the squad is there, while its block lasts.</summary>
    [ScriptWord("SetMissionPrewarm")]
    public sealed class SetMissionPrewarm : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable)
        {
            if (enable || !context.Command.IsRemained)
                Self(context)?.SetIsPrewarm(enable);
        }
    }

    /// <summary>Lets the squad take the mission up, whatever else it is on.</summary>
    [ScriptWord("ForceActivateSelf")]
    public sealed class ForceActivateSelf : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (Self(context) is { } mission && context.GetVariable<Squad>() is { } squad && !ReferenceEquals(squad.Mission, mission))
                squad.SetMission(mission, forceChange: true);
        }
    }

    /// <summary>Lets the squad take the mission up when it has nothing better to do.</summary>
    [ScriptWord("ProposeActivateSelf")]
    public sealed class ProposeActivateSelf : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (Self(context) is { } mission && context.GetVariable<Squad>() is { } squad && squad.MissionTask is null or { Priority: 0 })
                squad.SetMission(mission, forceChange: false)?.SetPriority(0);
        }
    }

    /// <summary>Marks one of the mission's tasks as done: SetTaskComplete("gate").</summary>
    [ScriptWord("SetTaskComplete")]
    public sealed class SetTaskComplete : ICommandInvoke, ICommandCompiler
    {
        public MissionInstanceV2? Instance;
        public int TaskId;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var mission = Of(compiler);
            var name = arguments.TakeParameter().Value.TrimQuotes();
            var task = mission.Mission?.FindTaskById(name) ?? -1;
            if (task < 0)
                compiler.Report(name, $"The mission has no task \"{name.S}\"");
            return compiler.PushCommand(new SetTaskComplete { Instance = mission.Instance, TaskId = task });
        }

        public void Register(CommandContext context, bool enable)
        {
            if (enable || !context.Command.IsRemained)
                Instance?.MarkTaskComplete(TaskId, enable);
        }
    }

    /// <summary>Marks the mission as won.</summary>
    [ScriptWord("SetMissionComplete")]
    public sealed class SetMissionComplete : ICommandInvoke, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            Of(compiler).Collector?.MarkFlag(CompileFlags.HasMissionComplete);
            return compiler.PushCommand(this);
        }

        public void Register(CommandContext context, bool enable)
        {
            if (enable || !context.Command.IsRemained)
                Self(context)?.MarkMissionComplete(enable);
        }
    }

    /// <summary>Ends the mission. It begins anew if it may do so by itself.</summary>
    [ScriptWord("SetMissionFailed")]
    public sealed class SetMissionFailed : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable)
        {
            if (Self(context) is not { System: { } system } mission)
                return;
            system.EndMission(mission);
            system.UpdateMissionDependencies();
        }
    }

    /// <summary>Draws the player's eye to the mission.</summary>
    [ScriptWord("AlertMission")]
    public sealed class AlertMission : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) => Self(context)?.RegisterIsAlerting(enable);
    }

    /// <summary>
    /// Whether a mission is under way: GetMissionIsActive($Supply). Also true while its script has yet to pass the tasks that are done already.
    /// </summary>
    [ScriptWord("GetMissionIsActive")]
    public sealed class GetMissionIsActive : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(Of(compiler).RequireVariable<MissionV2>(arguments.TakeParameter().Value, compiler)));

        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is MissionV2 mission && mission.System?.GetMissionInstance(mission) is { } instance
            && (instance.IsPassing || mission.IsExploreMission && instance.ParticipantCount > 0 || mission.IsBaseMission && instance.GetIsActive());
    }

    /// <summary>Whether another mission was won: GetMissionComplete($Yard).</summary>
    [ScriptWord("GetMissionComplete")]
    public sealed class GetMissionComplete : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(Of(compiler).RequireVariable<MissionV2>(arguments.TakeParameter().Value, compiler)));

        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<object>(0) is MissionV2 mission && mission.System?.GetIsMissionComplete(mission) == true;
    }

    /// <summary>Whether the player is out with the squad, and on this mission.</summary>
    [ScriptWord("GetIsMissionFocused")]
    public sealed class GetIsMissionFocused : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) =>
            Self(context) is { } mission && context.GetVariable<UIPlay>() is { ViewMode: UIPlay.ViewModes.Explore } screen
            && ReferenceEquals(screen.ActiveSquad?.Mission?.Mission, mission.Mission);
    }
}
