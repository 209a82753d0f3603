/*
 * Keeps a drag tutorial in step with the turret pair that TurretFuse finds in the active segment.
 * Register and Sustain both lead to Update, which adds, retargets or removes the tutorial. The
 * instance shown is kept in the context's user data, so each call can tell whether one exists.
 */
using Kelmora.Bases;
using Kelmora.Hud;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>
    /// Shows how to fuse two turrets of the base in view, as long as there are two that can be fused.
    /// </summary>
    [ScriptWord("ShowDragTutorial")]
    public sealed class ShowDragTutorial : ICommandInvoke, ICommandSustained, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable) => Update(context, enable);

        public void Sustain(CommandContext context) => Update(context, true);

        private static void Update(CommandContext context, bool enable)
        {
            if (Game.Instance?.PlayUIRef?.ResolveObject() is not { } hud || hud.TutorialUI?.ResolveObject() is not { } tutorial)
                return;
            var shown = context.UserDataObject as UITutorial.Instance;
            // When disabled or without an active segment, the default pair holds two nulls and
            // takes the same path as a base with nothing to fuse: the tutorial is removed.
            var (source, other) = enable && hud.ActiveSegment is { } segment ? TurretFuse.HasValidFuse(segment) : default;
            if (source is null || other is null)
            {
                if (shown is not null)
                    tutorial.AddRemoveInstance(shown, false);
                context.UserDataObject = null;
                return;
            }
            if (shown is null)
            {
                context.UserDataObject = shown = new() { Behaviour = UITutorial.Behaviours.Drag };
                tutorial.AddRemoveInstance(shown, true);
            }
            // An unchanged pair ends here, so lastUpdate is set only for new targets. The same
            // turrets in reverse order count as new.
            if (shown.Targets is [var first, var second] && first.Component == source && second.Component == other)
                return;
            shown.Targets = [GenericTarget.FromComponent(source), GenericTarget.FromComponent(other)];
            shown.lastUpdate.Set();
        }
    }
}
