/*
 * Starts a second script from within a running one and stalls the caller until it completes.
 * Compile stores the script's reference in a new command, Register compiles that script and starts
 * it as a Run, and Sustain checks the Run. The Run is kept in the context's UserDataObject, not in
 * the command.
 */
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

public sealed partial class MissionTasksV2
{
    /// <summary>
    /// Runs another script to its end, in step with the world: InvokeScript("missions/epilogue"). That script belongs to no mission, so there
    /// are no names in it.
    /// </summary>
    [ScriptWord("InvokeScript")]
    public sealed class InvokeScript : ICommandInvoke, ICommandSustained, ICommandUserDataObj, ICommandCompiler
    {
        public RoutineReference Reference;

        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new InvokeScript { Reference = new(TakeName(ref arguments)) });

        /// <summary>
        /// Ends an earlier Run even when enabling, so a repeated call doesn't leave two updating
        /// for one context.
        /// </summary>
        public void Register(CommandContext context, bool enable)
        {
            (context.UserDataObject as Run)?.End();
            // Cleared before the lookup: if the script is missing or doesn't compile, Sustain
            // finds no Run and doesn't stall.
            context.UserDataObject = null;
            if (!enable)
                return;
            if (Reference.RequireAsset() is not { } text)
                Log.Error($"Could not find {Reference}");
            else if (MissionCompiler.CompileRoutine(text, null, Reference.ToString()) is { } routine)
                context.UserDataObject = new Run(new Execution(routine));
        }

        public void Sustain(CommandContext context)
        {
            if (context.UserDataObject is Run { IsComplete: false })
                context.SetStalled();
        }

        private sealed class Run
        {
            private readonly Execution _execution;
            private UpdateBinding _update;

            public Run(Execution execution)
            {
                _execution = execution;
                _update = World.OnUpdate.Register(0, () => _execution.Update());
            }

            public bool IsComplete => _execution.GetIsComplete();

            public void End()
            {
                // The update is unhooked before the execution is ended, so the world doesn't go on
                // updating an ended script.
                _update.Dispose();
                _execution.ForceEnd();
            }
        }
    }
}
