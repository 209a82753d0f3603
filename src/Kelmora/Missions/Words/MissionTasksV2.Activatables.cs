using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

// Things to open, find and switch.
public sealed partial class MissionTasksV2
{
    /// <summary>Whether a lever, gate or lamp was used, or a base is lit.</summary>
    [ScriptWord("IsActivated", typeof(IActivatable))]
    public sealed class IsActivated : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => TakeComponent<IActivatable>(context)?.IsActivated == true;
    }

    /// <summary>Does not wait for it.</summary>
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

    /// <summary>The counter of a collection is to be seen while its block is open.</summary>
    [ScriptWord("ForceEnableDisplay", typeof(string))]
    public sealed class ForceEnableDisplay : ICommandInvoke
    {
        public void Register(CommandContext context, bool enable) =>
            context.GetVariable<World>()?.DisplayCollections?.FindCollectionById(context.GetParameter<string>(0) ?? "")
                ?.RegisterDisplayOverride(ActivatableDisplayCollection.DisplayModes.Always, enable);
    }

    /// <summary>Says where the squad is.</summary>
    [ScriptWord("ShowZoneEnter")]
    public sealed class ShowZoneEnter : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context) => context.GetVariable<World>()?.GetActiveZone()?.ShowEnterNotification();
    }
}
