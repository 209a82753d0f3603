/*
 * Stalls the script while dialogue is active.
 */
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Waits until no dialogue is shown.</summary>
    [ScriptWord("WaitForDialogue")]
    public sealed class AwaitDialogue : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            // Without a dialogue UI the result is null, which isn't false, so the script waits
            // then too.
            if (Coordinator.DialogueUI?.GetIsActive() != false)
                context.SetStalled();
        }
    }
}
