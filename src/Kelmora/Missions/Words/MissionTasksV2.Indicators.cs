/*
 * Puts marks on things in the world while a block of the script is open, and takes them away when
 * it closes. The words are told of both through Register: enabling makes a mark and keeps it in
 * the context's UserDataObject, disabling takes it from there. Target indicators go through Show
 * and Hide to the mission that Self finds. Taps, arrows, icons and the finger belong to panels of
 * the HUD, reached through WithScreen, whose work may end after Register has returned. State of a
 * running word therefore stays in the context, and the command objects hold only what was
 * compiled.
 */
using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words that point to things while their block is open.
public sealed partial class MissionTasksV2
{
    private static void Show(CommandContext context, TargetIndicator? indicator)
    {
        // Stored even when null, so that a later Hide has nothing to take down.
        context.UserDataObject = indicator;
        if (indicator is not null)
            Self(context)?.RegisterIndicator(indicator, true);
    }

    private static void Hide(CommandContext context)
    {
        // Anything but an indicator is passed over, so hiding is harmless when nothing was shown
        // or when it was hidden before.
        if (context.UserDataObject is TargetIndicator indicator)
            Self(context)?.RegisterIndicator(indicator, false);
        context.UserDataObject = null;
    }

    /// <summary>Marks a thing, a place or all points of a group while its block lasts: ShowIndicator($YardGate, $CfgGoal).</summary>
    [ScriptWord("ShowIndicator", typeof(Component), typeof(IndicatorConfiguration))]
    public sealed class ShowIndicator : ICommandInvoke, ICommandLoud, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
                Hide(context);
            else if (context.GetParameter<object>(0) is EngineObject thing && thing.IsAlive())
                Show(context, TargetIndicatorExt.Create(context.GetParameter<object>(1) as IndicatorConfiguration, GetTarget(thing)));
        }

        /// <summary>
        /// Chooses what the mark is tied to. An entity comes first, then the points of a group, and
        /// any other thing stands for itself.
        /// </summary>
        private static GenericTarget GetTarget(EngineObject thing)
        {
            if (VariableCollection.ConvertReference<MonoEntity>(thing) is { } entity)
                return entity;
            if (thing is not TransformCollection points)
                return thing;
            // A group is marked by the indices of its points: three points give 0, 1 and 2.
            var all = new uint[points.Count];
            for (var i = 0; i < all.Length; i++)
                all[i] = (uint)i;
            return new GenericTarget(points, all);
        }
    }

    /// <summary>Marks the sleepers of a group that are there when the block opens: ShowZombieIndicator($Guests, $CfgSleepers).</summary>
    [ScriptWord("ShowZombieIndicator")]
    public sealed class ShowZombieIndicator : ICommandInvoke, ICommandLoud, ICommandUserDataObj, ICommandCompiler
    {
        public TransformCollection? Collection;
        public IndicatorConfiguration? Config;

        /// <summary>
        /// Both arguments are resolved here and kept in a new command, so Register reads fields and
        /// no parameters.
        /// </summary>
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(new ShowZombieIndicator
        {
            Collection = TakeVariable<TransformCollection>(ref arguments, compiler), Config = TakeVariable<IndicatorConfiguration>(ref arguments, compiler),
        });

        public void Register(CommandContext context, bool enable)
        {
            // Closing comes before the look at the spawn system, so the mark goes even if that
            // system is no longer there.
            if (!enable)
            {
                Hide(context);
                return;
            }
            // A negative id means that the group has no spawner, and then nothing is marked.
            if (Spawns is not { ZombieSystem: { } zombies } spawns || spawns.GetSpawnerIdForCollection(Collection) is var spawner && spawner < 0)
                return;
            var ids = new List<uint>();
            spawns.GetSpawnedZombies(spawner, ids);
            Show(context, TargetIndicatorExt.Create(Config, GenericTarget.FromZombieId(zombies, ids)));
        }
    }

    /// <summary>A mark of the HUD on a thing.</summary>
    public abstract class Indicator : ICommandInvoke, ICommandUserDataObj
    {
        /// <summary>
        /// Ties one opening of the block to what the panel gave for it. Each opening has its own,
        /// so a removal that is still pending can't take the mark of a later opening.
        /// </summary>
        private sealed class Mark
        {
            public object? Handle;
        }

        public void Register(CommandContext context, bool enable)
        {
            if (enable && context.GetParameter<object>(0) is EngineObject target && target.IsAlive())
            {
                var mark = new Mark();
                // Set before the adding starts, so that a block that closes while the panel is
                // still awaited finds its mark.
                context.UserDataObject = mark;
                AddAsync(mark, target).Forget();
            }
            else if (!enable && context.UserDataObject is Mark ending)
            {
                context.UserDataObject = null;
                RemoveAsync(ending).Forget();
            }
        }

        /// <summary>
        /// Runs act with the panel of this kind of mark. Add and Remove cast that panel and must
        /// get the same one, so both go through here.
        /// </summary>
        protected abstract ValueTask With(Action<object> act);
        /// <summary>
        /// Returns the handle that Remove will get, or null if nothing was shown; Remove is then
        /// not called.
        /// </summary>
        protected abstract object? Add(object panel, EngineObject target);
        protected abstract void Remove(object panel, object handle);

        /// <summary>
        /// The target is checked again because it may have died since Register looked at it.
        /// </summary>
        private ValueTask AddAsync(Mark mark, EngineObject target) => With(panel => mark.Handle = target.IsAlive() ? Add(panel, target) : null);

        /// <summary>Takes a mark away. This waits for the same things as the adding, and so never comes before it.</summary>
        private ValueTask RemoveAsync(Mark mark) => With(panel =>
        {
            if (mark.Handle is { } handle)
                Remove(panel, handle);
            mark.Handle = null;
        });
    }

    /// <summary>Shows rings around a thing that the player should press: ShowTapIndicator($ShoreBeacon).</summary>
    [ScriptWord("ShowTapIndicator")]
    public sealed class ShowTapIndicator : Indicator, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => CompileTarget(this, arguments, compiler);

        protected override ValueTask With(Action<object> act) => WithScreen(static screen => screen.TapIndicator, act);
        protected override object? Add(object panel, EngineObject target) => ((UITapIndicator)panel).AddTarget(target);
        protected override void Remove(object panel, object handle) => ((UITapIndicator)panel).RemoveTarget((UITapIndicator.Instance)handle);
    }

    /// <summary>Shows an arrow at the edge of the view that points to a thing: ShowArrowIndicator($Ridge).</summary>
    [ScriptWord("ShowArrowIndicator")]
    public sealed class ShowArrowIndicator : Indicator, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => CompileTarget(this, arguments, compiler);

        protected override ValueTask With(Action<object> act) => WithScreen(static screen => screen.ArrowIndicator, act);
        protected override object? Add(object panel, EngineObject target) => ((UIArrowIndicator)panel).CreateTarget(target);
        protected override void Remove(object panel, object handle) => ((UIArrowIndicator)panel).RemoveTarget((UIArrowIndicator.Instance)handle);
    }

    /// <summary>Shows an icon over a thing: ShowSpriteIndicator($Scout).</summary>
    [ScriptWord("ShowSpriteIndicator")]
    public sealed class ShowSpriteIndicator : Indicator, ICommandCompiler
    {
        private static readonly Vector3 Offset = new(0, 0.5f, 0);

        /// <summary>
        /// The name of the icon's prefab, used when the script names no other.
        /// </summary>
        public string Template = "Notify";

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            // The target must be read before the name, since each reading moves the arguments on.
            var target = compiler.CompileArgument(ref arguments, typeof(Component));
            // A new command, because the template differs from use to use; set on this one, it
            // would carry over to the next use compiled with it.
            var command = new ShowSpriteIndicator();
            if (!arguments.IsAtEnd)
                command.Template = TakeName(ref arguments);
            return compiler.PushCommand(command, 1, target);
        }

        protected override ValueTask With(Action<object> act) => WithScreen(static screen => screen.EntityIcons, act);

        protected override object? Add(object panel, EngineObject target)
        {
            var icons = (UIEntityIcons)panel;
            var icon = icons.RequireEntitySprite(GenericTarget.FromComponent(target), icons.GetPrefab(Template));
            if (icon is null)
                return null;
            icon.Offset = Offset;
            icon.SetAnimation(UIEntityIconItem.Animations.ScaleBobble);
            return icon;
        }

        protected override void Remove(object panel, object handle)
        {
            // The panel wants a reference to a variable, so it gets a local one. The handle in the
            // mark is cleared by RemoveAsync.
            var icon = (UIEntityIconItem?)handle;
            ((UIEntityIcons)panel).RemoveEntitySprite(ref icon);
        }
    }

    /// <summary>Shows a finger at the thing that the player should press.</summary>
    [ScriptWord("ShowFingerIndicator", typeof(Component))]
    public sealed class ShowFingerIndicator : ICommandInvoke, ICommandLoud, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable)
        {
            if (enable && context.GetParameter<object>(0) is EngineObject target && target.IsAlive())
                context.UserDataObject = new UITutorial.Instance { Targets = [target] };
            // Also ends here when the target was missing or dead at the opening, as no lesson was
            // stored.
            if (context.UserDataObject is not UITutorial.Instance lesson)
                return;
            // The local variable still holds the lesson, so the call below removes the same
            // instance that was added.
            if (!enable)
                context.UserDataObject = null;
            WithScreen(static screen => screen.TutorialUI, tutorial => tutorial.AddRemoveInstance(lesson, enable)).Forget();
        }
    }

    /// <summary>
    /// Compiles one argument, which Register then reads as parameter 0. The command itself is
    /// pushed, not a copy, so it must keep nothing that belongs to a single use.
    /// </summary>
    private static CompileResult CompileTarget(ICommand command, TextParser arguments, RoutineCompiler compiler) =>
        compiler.PushCommand(command, 1, compiler.CompileArgument(ref arguments, typeof(Component)));
}
