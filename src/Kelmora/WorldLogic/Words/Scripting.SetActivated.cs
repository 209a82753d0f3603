using Kelmora.Missions;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Activates a thing, for example opens or blows it up, and waits until that has finished.</summary>
    [ScriptWord("ForceActivate", typeof(IActivatable))]
    public sealed class SetActivated : ICommandInvokeOnce, ICommandSustained
    {
        public void Invoke(CommandContext context) => (context.GetParameter<object>(0) as IActivatable)?.SetActivated(true);

        public void Sustain(CommandContext context)
        {
            if (context.GetParameter<object>(0) is IActivatableProgress { IsInProgress: true })
                context.SetStalled();
        }
    }
}
