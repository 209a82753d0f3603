/*
 * Interprets the byte code of a script, one command at a time. ExecuteCommand checks whether the
 * command takes part in the mode, opens a frame on the shared EvaluationStack, lets Run go through
 * the bytes, and closes the frame even when Run has thrown. Run handles variables and constants
 * itself, and passes two-operand calculations to Operate, command objects to Call and sub-routine
 * calls to CallRoutine. Instructions hand values to each other on the stack, while variables live
 * in StackData and DynStackData and so outlast the command.
 */
using System.Buffers.Binary;

namespace Kelmora.ScriptingV2;

/// <content>
/// Runs the instructions of a command. In each mode in which the command runs, all its instructions are executed.
/// </content>
public sealed partial class Execution
{
    private void ExecuteCommand(int commandI, ExecutionModes mode)
    {
        var wanted = mode switch
        {
            ExecutionModes.Sustain => CommandFlags.HasSustain,
            ExecutionModes.Begin => CommandFlags.HasBeginInvoke,
            _ => CommandFlags.HasEndInvoke,
        };
        // Without the flag for this mode nothing is evaluated, not even the arguments.
        if ((Routine.Commands[commandI].Flags & wanted) == 0)
            return;

        var outer = EvaluationStack.Enter();
        try
        {
            Run(commandI, mode);
        }
        catch (Exception error)
        {
            // The error stops here, so a failing command doesn't throw into the code that runs the
            // script.
            Log.Error($"Command {Routine.Commands[commandI]} failed to evaluate in {Routine.Name}");
            Log.Exception(error);
        }
        // Must also run after a failure: it drops half-calculated values and restores the floor of
        // the outer command, which would otherwise lose access to its own values.
        if (!EvaluationStack.Leave(outer))
            Log.Error($"Stack should be empty! Executing {Routine.Commands[commandI]} in {Routine.Name}");

        // Checked only after the stack frame is closed, so that ForceEnd doesn't run inside the
        // frame of this command.
        if (Nesting.MustEnd && mode != ExecutionModes.End)
            ForceEnd();
    }

    private void Run(int commandI, ExecutionModes mode)
    {
        var values = Routine.Values;
        // The span starts at byte 0 to keep indices absolute, and stops at the end of this
        // command, so operands can't be read from the next one.
        var program = new ReadOnlySpan<byte>(Routine.Program, 0, Routine.Commands[commandI].ProgramI);
        for (var i = Routine.GetProgramStart(commandI); i < program.Length;)
        {
            var operation = (Operation.Types)program[i];
            var operands = program[(i + 1)..];
            // Moves on before the instruction runs, since the operands are already sliced. A
            // PushInt at 10 has its operands from 11, and i becomes 15.
            i += Operation.GetLength(operation);
            switch (operation)
            {
                case Operation.Types.SaveFloat:
                    // Numbers share one int array, so a float is stored as its bits: 1.0 becomes
                    // 1065353216. LoadFloat reverses this.
                    Number(operands) = BitConverter.SingleToInt32Bits(EvaluationStack.Pop().ConvertTo<float>());
                    break;
                case Operation.Types.SaveInt:
                    Number(operands) = EvaluationStack.Pop().ConvertTo<int>();
                    break;
                case Operation.Types.SaveObject:
                    // The index needs no offset here, because the compiler numbers object
                    // variables with the same counter that becomes UserDataObjCount.
                    DynStackData[Index(operands)] = EvaluationStack.Pop().ConvertTo<object>();
                    break;
                case Operation.Types.LoadFloat:
                    EvaluationStack.Push(BitConverter.Int32BitsToSingle(Number(operands)));
                    break;
                case Operation.Types.LoadInt:
                    EvaluationStack.Push(Number(operands));
                    break;
                case Operation.Types.LoadObject:
                    EvaluationStack.Push(EvalVariable.CreateAny(DynStackData[Index(operands)]));
                    break;
                case Operation.Types.PushBool:
                    EvaluationStack.Push(operands[0] != 0);
                    break;
                case Operation.Types.PushInt:
                    EvaluationStack.Push(BinaryPrimitives.ReadInt32BigEndian(operands));
                    break;
                case Operation.Types.PushFloat:
                    EvaluationStack.Push(BinaryPrimitives.ReadSingleBigEndian(operands));
                    break;
                case Operation.Types.PushObject:
                    EvaluationStack.Push(EvalVariable.CreateAny(values[Index(operands)]));
                    break;
                case Operation.Types.PushValue:
                    // PushValue has two operands, the command object and the argument count, and
                    // passes -1 where the sustained forms pass their second operand.
                    Call(values[Index(operands)]!, new CommandContext(this, commandI, -1, Index(operands, 1)), mode, true);
                    break;
                case Operation.Types.InvokeSustained:
                case Operation.Types.InvokeSustainedValue:
                    var context = new CommandContext(this, commandI, Index(operands, 1), Index(operands, 2));
                    Call(values[Index(operands)]!, context, mode, operation == Operation.Types.InvokeSustainedValue);
                    break;
                case Operation.Types.Pop:
                    EvaluationStack.Drop(1);
                    break;
                case Operation.Types.CallRoutine:
                    CallRoutine(Index(operands), commandI, mode);
                    break;
                case Operation.Types.AwaitRoutine:
                    AwaitRoutine(Index(operands), commandI);
                    break;
                case Operation.Types.CancelRoutine:
                    // The instructions run again in each mode of the command, so the mode is
                    // checked to cancel only once, at the beginning.
                    if (mode == ExecutionModes.Begin)
                        CancelRoutine(Index(operands));
                    break;
                case Operation.Types.GetIsStalled:
                    // Reading the request also clears it, whichever command made it, so a second
                    // read gives false unless a command stalls again.
                    EvaluationStack.Push(_working.StalledCommand == commandI);
                    _working.StalledCommand = -1;
                    break;
                case Operation.Types.BoolInvert:
                    // Changes the top value through a reference, so the depth of the stack stays
                    // the same.
                    ref var value = ref EvaluationStack.Peek(1).GetMutable<bool>();
                    value = !value;
                    break;
                default:
                    Operate(operation);
                    break;
            }

            // If the command has ended the script, the command has been ended as well, and the rest of it must not run.
            if (IsEnded && mode != ExecutionModes.End)
                break;
        }
    }

    private static void Operate(Operation.Types operation)
    {
        // The right operand was pushed last and comes off first: for 7 - 2, b is 2 and a is 7.
        // Both sides are already computed, so "and" and "or" never skip the right one.
        var b = EvaluationStack.Pop();
        var a = EvaluationStack.Pop();
        EvaluationStack.Push(operation switch
        {
            Operation.Types.CompareAnd => EvalVariable.BoolCompare(a, b) == 2,
            Operation.Types.CompareOr => EvalVariable.BoolCompare(a, b) > 0,
            Operation.Types.CompareEqual => EvalVariable.Compare(a, b) == 0,
            Operation.Types.CompareNEqual => EvalVariable.Compare(a, b) != 0,
            Operation.Types.CompareLEqual => EvalVariable.Compare(a, b) <= 0,
            Operation.Types.CompareGEqual => EvalVariable.Compare(a, b) >= 0,
            Operation.Types.CompareLess => EvalVariable.Compare(a, b) < 0,
            Operation.Types.CompareGreater => EvalVariable.Compare(a, b) > 0,
            Operation.Types.Add => EvalVariable.Add(a, b),
            Operation.Types.Subtract => EvalVariable.Sub(a, b),
            Operation.Types.Multiply => EvalVariable.Mul(a, b),
            Operation.Types.Divide => EvalVariable.Div(a, b),
            Operation.Types.Power => EvalVariable.Pow(a, b),
            Operation.Types.Modulus => EvalVariable.Mod(a, b),
            _ => throw new NotImplementedException($"Unknown operation {operation}"),
        });
    }

    /// <summary>
    /// Runs a command object through the interfaces that fit the mode. Its arguments stay on the
    /// stack meanwhile and are replaced by the value afterwards: with two arguments and a value,
    /// the depth shrinks by one.
    /// </summary>
    private static void Call(object command, in CommandContext context, ExecutionModes mode, bool hasValue)
    {
        var value = EvalVariable.Invalid;
        switch (mode)
        {
            case ExecutionModes.Sustain:
                (command as ICommandSustained)?.Sustain(context);
                break;
            case ExecutionModes.Begin:
                (command as ICommandInvokeOnce)?.Invoke(context);
                (command as ICommandInvoke)?.Register(context, true);
                break;
        }

        // The value is fetched in each mode, because the instructions that follow expect it on the
        // stack. When ending, this comes before the command is unregistered.
        if (hasValue)
            value = ((ICommandValue)command).GetValue(context);
        if (mode == ExecutionModes.End)
            (command as ICommandInvoke)?.Register(context, false);

        EvaluationStack.Drop(context.ParameterCount);
        if (hasValue)
            EvaluationStack.Push(value);
    }

    /// <summary>
    /// Ties a sub-routine to the life of the calling command: started when it begins, awaited while
    /// it sustains, cancelled when it ends.
    /// </summary>
    private void CallRoutine(int routineI, int commandI, ExecutionModes mode)
    {
        switch (mode)
        {
            case ExecutionModes.Begin:
                StartRoutine(routineI, commandI);
                break;
            case ExecutionModes.Sustain:
                AwaitRoutine(routineI, commandI);
                break;
            case ExecutionModes.End:
                CancelRoutine(routineI);
                break;
        }
    }

    /// <summary>
    /// Number variables lie behind the first UserDataCount slots: with a count of 3, variable 2 is
    /// in slot 5. Returning a reference lets the same method serve loading and saving.
    /// </summary>
    private ref int Number(ReadOnlySpan<byte> operands) => ref StackData[Routine.UserDataCount + Index(operands)];

    /// <summary>
    /// Reads the i-th 16-bit operand, high byte first, so indices range from 0 to 65535. The bytes
    /// 1 and 2 give 258.
    /// </summary>
    private static int Index(ReadOnlySpan<byte> operands, int i = 0) => BinaryPrimitives.ReadUInt16BigEndian(operands[(2 * i)..]);
}
