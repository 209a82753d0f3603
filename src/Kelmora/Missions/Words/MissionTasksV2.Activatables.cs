using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Words for things that can be opened, found or switched.
public sealed partial class MissionTasksV2
{
    /// <summary>Whether a lever, gate or lamp was used, or a base is lit.</summary>
    [ScriptWord("IsActivated", typeof(IActivatable))]
    public sealed class IsActivated : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<IActivatable>(context)?.IsActivated == true;
    }

    /// <summary>Activates a thing or deactivates it, without waiting until that is done: SetActivated($Prop1, false).</summary>
    [ScriptWord("SetActivated", typeof(IActivatable), typeof(bool))]
    public sealed class SetActivated : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            if (TakeComponent<IActivatable>(context) is { } thing && thing.IsAlive())
                thing.SetActivated(context.GetParameter<bool>(1));
        }
    }

    /// <summary>How many of a group still wait to be used.</summary>
    [ScriptWord("GetRemainingActivatables", typeof(ActivatableDisplayCollection))]
    public sealed class GetRemainingActivatables : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<ActivatableDisplayCollection>(context)?.Remaining ?? 0;
    }

    /// <summary>Shows the counter of a collection while its block is open.</summary>
    [ScriptWord("ForceEnableDisplay", typeof(string))]
    public sealed class ForceEnableDisplay : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) =>
            context.GetVariable<World>()?.DisplayCollections?.FindCollectionById(context.GetParameter<string>(0) ?? "")
                ?.RegisterDisplayOverride(ActivatableDisplayCollection.DisplayModes.Always, enable);
    }

    /// <summary>Shows the name of the land that the squad is in.</summary>
    [ScriptWord("ShowZoneEnter")]
    public sealed class ShowZoneEnter : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context) => context.GetVariable<World>()?.GetActiveZone()?.ShowEnterNotification();
    }
}
