/*
 * Three script words that hold a mission's script until the player or squad has done something.
 * Compile turns a word's arguments into a command; while the script runs, Sustain calls SetStalled
 * as long as the condition is unmet, and the script goes on once it no longer does. What must be
 * remembered between calls lies in the CommandContext: the action count at the start, or the
 * PolygonHit that Register made, which must be handed back when the command is disabled.
 */
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words that wait for what the player does.
public sealed partial class MissionTasksV2
{
    /// <summary>Waits until the player does something; with "Base", until he does something in a base: AwaitGameAction("Base").</summary>
    [ScriptWord("AwaitGameAction")]
    public sealed class AwaitGameAction : ICommandInvokeOnce, ICommandSustained, ICommandUserData, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(arguments.TrimQuotes().S));

        public void Invoke(CommandContext context) => context.UserData = Count(context);

        public void Sustain(CommandContext context)
        {
            // Compares with the count noted in Invoke: if that was 7, the script stalls while the
            // count is 7 and goes on at 8. Without a Play both are 0, so it keeps waiting.
            if (Count(context) == context.UserData)
                context.SetStalled();
        }

        private static int Count(CommandContext context) => context.GetVariable<Play>() is not { } play ? 0
            : context.GetParameter<string>(0) == "Base" ? play.GameActions.BaseActionCount : play.GameActions.GameActionCount;
    }

    /// <summary>
    /// Waits until the squad is in an area, and on the mission: AwaitEnterArea($YardArea). Without an area, waits until the squad is
    /// where the mission begins.
    /// </summary>
    [ScriptWord("AwaitEnterArea")]
    public sealed class AwaitEnterArea : ICommandInvoke, ICommandSustained, ICommandUserDataObj, ICommandCompiler
    {
        /// <summary>Notes whether the squad is in the area, and offers it the order to go there.</summary>
        public sealed class PolygonHit(Polygon2DBase polygon) : IHitPolygon
        {
            public Polygon2DBase Polygon { get; } = polygon;
            public TaskMove HelperTask { get; } = new(polygon.Transform.Position);
            public bool IsHit { get; private set; }

            /// <summary>
            /// Follows the latest call instead of latching, so a squad that leaves before the
            /// script moves on has to come back.
            /// </summary>
            public void RegisterHit(Squad squad, bool enable) => IsHit = enable;
        }

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var mission = MissionCompiler.Of(compiler);
            // The flag is noted even when no area is given. Collector is null when the script is
            // compiled to run.
            mission.Collector?.MarkFlag(MissionCompiler.CompileFlags.HasAwaitEnterArea);
            return compiler.PushCommand(this, 1, compiler.PushObject(arguments.IsAtEnd ? null : mission.RequireTarget<Polygon2DBase>(arguments, compiler)));
        }

        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
            {
                // Without a living area, enabling stored no hit, so there is nothing to undo.
                if (context.UserDataObject is not PolygonHit ending)
                    return;
                context.UserDataObject = null;
                context.GetVariable<World>()?.PolyHit?.RegisterItem(ending.Polygon, ending, false);
                Self(context)?.RegisterTaskOverride(ending.HelperTask, false);
                ending.HelperTask.Cancel();
                return;
            }
            // The word's own area goes before the mission's ActivationArea. If neither is there,
            // no hit is stored and Sustain goes by the mission's state.
            var area = context.GetParameter<object>(0) as Polygon2DBase ?? Self(context)?.Mission.ActivationArea;
            if (!area.IsAlive())
                return;
            var hit = new PolygonHit(area);
            context.UserDataObject = hit;
            context.GetVariable<World>()?.PolyHit?.RegisterItem(area, hit, true);
            Self(context)?.RegisterTaskOverride(hit.HelperTask, true);
        }

        public void Sustain(CommandContext context)
        {
            var mission = Self(context);
            // An unattended mission waits even if the area is hit. An area destroyed meanwhile no
            // longer holds the script up.
            var isWaiting = mission?.IsUnattended == true
                || (context.UserDataObject is PolygonHit hit ? !hit.IsHit && hit.Polygon.IsAlive()
                    : mission is { State: MissionInstanceV2.MissionStates.Area });
            // A passing mission is never stalled, wherever the squad is.
            if (isWaiting && mission?.IsPassing != true)
                context.SetStalled();
        }
    }

    /// <summary>Waits until this mission is active, or the one with a name: AwaitMissionActive("shortcut").</summary>
    [ScriptWord("AwaitMissionActive")]
    public sealed class AwaitMissionActive : ICommandSustained, ICommandCompiler
    {
        public string? MissionName;

        /// <summary>
        /// A name needs a command of its own to hold it.
        /// </summary>
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(arguments.IsAtEnd ? this : new AwaitMissionActive { MissionName = arguments.TrimQuotes().S });

        public void Sustain(CommandContext context)
        {
            var instance = Self(context);
            // Looked up at each call, so the name is not checked at compile time.
            if (MissionName is not null && instance?.System is { } system)
                instance = system.FindMission(MissionName) is { } mission ? system.GetMissionInstance(mission) : null;
            // Without a run the comparison with false fails, and the script goes on.
            if (instance?.GetIsActive() == false)
                context.SetStalled();
        }
    }
}
