/*
 * Compiles any number of arguments into parameters of one command, and picks one by a random index
 * each time the value is read.
 */
using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

public sealed partial class Scripting
{
    /// <summary>Returns one of its arguments, chosen at random: RandomSelect("Left.", "Right.").</summary>
    [ScriptWord("RandomSelect")]
    public sealed class RandomSelect : ICommandValue, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler)
        {
            var values = compiler.Accept();
            while (!arguments.IsAtEnd)
                values += compiler.CompileArgument(ref arguments, typeof(string));
            // The parameter count is complete only after the loop, which relies on CompileArgument
            // to advance the parser.
            return compiler.PushCommand(this, values.Parameters, values);
        }

        public EvalVariable GetValue(CommandContext context) =>
            context.GetParameter<EvalVariable>(Chance.Range(0, context.ParameterCount));
    }
}
