/*
 * Compiles the importance into a constant parameter, with 100 as the fallback, and stalls the
 * script while the current busy id reaches it.
 */
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Waits while something is shown that is at least this important: WaitForBusy(80).</summary>
    [ScriptWord("WaitForBusy")]
    public sealed class AwaitBusy : ICommandSustained, ICommandCompiler
    {
        private const int Usual = 100;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushConstant(arguments.TakeInt(Usual)));

        public void Sustain(CommandContext context)
        {
            // The limit itself still waits: with 80, an id of 80 stalls and 79 doesn't.
            if (BusyChannel.Default.CurrentBusyId >= context.GetParameter<int>(0))
                context.SetStalled();
        }
    }
}
