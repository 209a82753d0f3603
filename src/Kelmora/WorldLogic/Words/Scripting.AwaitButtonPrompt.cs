using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Asks the player to press a button. As a value: true until he has pressed it.</summary>
    [ScriptWord("AwaitButtonPrompt", typeof(string), typeof(Transform))]
    public sealed class AwaitButtonPrompt : ICommandInvoke, ICommandValue
    {
        public void Register(CommandContext context, bool enable) =>
            FindPrompts(context)?.RegisterPrompt(context.GetParameter<string>(0)!, enable);

        public EvalVariable GetValue(CommandContext context) =>
            FindPrompts(context)?.IsConsumed(context.GetParameter<string>(0)!) == false;

        private static UIButtonPrompts? FindPrompts(CommandContext context) =>
            context.GetVariable<UIPlay>()?.ExplorePanel?.GetObjectNoLoad()?.ButtonPrompts;
    }
}
