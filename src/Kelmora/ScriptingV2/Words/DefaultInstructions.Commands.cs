/*
 * Implements the commands for waiting, printing, reading the time, returning and running another
 * script. Waiter and BeginScriptCommand prepare their work once, keep its state in the user data
 * of the context, and check it in Sustain, which stalls the script while there is something left
 * to wait for. The command objects themselves have no fields for state.
 */
namespace Kelmora.ScriptingV2;

public sealed partial class DefaultInstructions
{
    public sealed class Waiter : ICommandInvokeOnce, ICommandSustained, ICommandUserData
    {
        private const double TicksPerSecond = 1000;

        /// <summary>
        /// Stores the start as a whole number of thousandths of a second. A wait of 1.5 that begins
        /// at 2.5 stores 2500 and stalls until the time reaches 4000.
        /// </summary>
        public void Invoke(CommandContext context) => context.UserData = (int)(GameTime() * TicksPerSecond);

        public void Sustain(CommandContext context)
        {
            if (GameTime() * TicksPerSecond < context.GetParameter<float>(0) * TicksPerSecond + context.UserData)
                context.SetStalled();
        }
    }

    public sealed class Printer : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context) => Log.Error(context.GetParameter<string>(0)!);
    }

    public sealed class GetTime : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context) => (float)GameTime();
    }

    public sealed class Return : ICommandInvokeOnce
    {
        /// <summary>
        /// Commands.Length is one past the last index, so no command of the routine is left to run.
        /// </summary>
        public void Invoke(CommandContext context) =>
            context.Execution.SetMinimumCommand(context.Execution.Routine.Commands.Length);
    }

    /// <summary>Runs another script as a part of this one, and waits until it has finished.</summary>
    public sealed class BeginScriptCommand : ICommandInvoke, ICommandSustained, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
            {
                var ending = context.UserDataObject as Execution;
                context.UserDataObject = null;
                ending?.ForceEnd();
                return;
            }

            var path = new RoutineReference(context.GetParameter<string>(0));
            if (RoutineCompiler.Compile(path, context.Context as IInstructionCompiler) is not { } routine)
                return;

            var execution = new Execution(routine, context.Context);
            context.UserDataObject = execution;
            execution.Update();
        }

        public void Sustain(CommandContext context)
        {
            // When the script didn't compile, Register stored no execution, so the calling script
            // goes on without waiting.
            if (context.UserDataObject is not Execution execution)
                return;

            execution.Update();
            if (!execution.GetIsComplete())
                context.SetStalled();
        }
    }
}
