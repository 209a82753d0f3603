using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Waits until nobody speaks.</summary>
    [ScriptWord("WaitForDialogue")]
    public sealed class AwaitDialogue : ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (Coordinator.DialogueUI?.GetIsActive() != false)
                context.SetStalled();
        }
    }
}
