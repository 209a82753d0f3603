namespace Kelmora.ScriptingV2;

/// <content>Running the instructions of a command. All of them run in every mode the command runs in.</content>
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
        if ((Routine.Commands[commandI].Flags & wanted) == 0)
            return;

        var outer = EvaluationStack.Enter();
        try
        {
            Run(commandI, mode);
        }
        catch (Exception error)
        {
            Log.Error($"Command {Routine.Commands[commandI]} failed to evaluate in {Routine.Name}");
            Log.Exception(error);
        }
        if (!EvaluationStack.Leave(outer))
            Log.Error($"Stack should be empty! Executing {Routine.Commands[commandI]} in {Routine.Name}");

        if (Nesting.MustEnd && mode != ExecutionModes.End)
            ForceEnd();
    }

    private void Run(int commandI, ExecutionModes mode)
    {
        var program = Routine.Program;
        var end = Routine.Commands[commandI].ProgramI;
        for (var i = Routine.GetProgramStart(commandI); i < end;)
        {
            var operation = (Operation.Types)program[i++];
            switch (operation)
            {
                case Operation.Types.SaveFloat:
                    Number(ref i) = BitConverter.SingleToInt32Bits(EvaluationStack.Pop().ConvertTo<float>());
                    break;
                case Operation.Types.SaveInt:
                    Number(ref i) = EvaluationStack.Pop().ConvertTo<int>();
                    break;
                case Operation.Types.SaveObject:
                    DynStackData[ReadIndex(ref i)] = EvaluationStack.Pop().ConvertTo<object>();
                    break;
                case Operation.Types.LoadFloat:
                    EvaluationStack.Push(BitConverter.Int32BitsToSingle(Number(ref i)));
                    break;
                case Operation.Types.LoadInt:
                    EvaluationStack.Push(Number(ref i));
                    break;
                case Operation.Types.LoadObject:
                    EvaluationStack.Push(EvalVariable.CreateAny(DynStackData[ReadIndex(ref i)]));
                    break;
                case Operation.Types.PushBool:
                    EvaluationStack.Push(program[i++] != 0);
                    break;
                case Operation.Types.PushInt:
                    EvaluationStack.Push(ReadInt(ref i));
                    break;
                case Operation.Types.PushFloat:
                    EvaluationStack.Push(BitConverter.Int32BitsToSingle(ReadInt(ref i)));
                    break;
                case Operation.Types.PushObject:
                    EvaluationStack.Push(EvalVariable.CreateAny(Routine.Values[ReadIndex(ref i)]));
                    break;
                case Operation.Types.PushValue:
                    Call(Routine.Values[ReadIndex(ref i)]!, new CommandContext(this, commandI, -1, ReadIndex(ref i)), mode, true);
                    break;
                case Operation.Types.InvokeSustained:
                case Operation.Types.InvokeSustainedValue:
                    Call(Routine.Values[ReadIndex(ref i)]!, new CommandContext(this, commandI, ReadIndex(ref i), ReadIndex(ref i)), mode,
                        operation == Operation.Types.InvokeSustainedValue);
                    break;
                case Operation.Types.Pop:
                    EvaluationStack.Drop(1);
                    break;
                case Operation.Types.CallRoutine:
                    CallRoutine(ReadIndex(ref i), commandI, mode);
                    break;
                case Operation.Types.AwaitRoutine:
                    AwaitRoutine(ReadIndex(ref i), commandI);
                    break;
                case Operation.Types.CancelRoutine:
                    var cancelled = ReadIndex(ref i);
                    if (mode == ExecutionModes.Begin)
                        CancelRoutine(cancelled);
                    break;
                case Operation.Types.GetIsStalled:
                    EvaluationStack.Push(_working.StalledCommand == commandI);
                    _working.StalledCommand = -1;
                    break;
                case Operation.Types.BoolInvert:
                    ref var value = ref EvaluationStack.Peek(1).GetMutable<bool>();
                    value = !value;
                    break;
                default:
                    Operate(operation);
                    break;
            }

            // A command that ended the script has been ended with it: the rest of it must not begin.
            if (IsEnded && mode != ExecutionModes.End)
                break;
        }
    }

    private static void Operate(Operation.Types operation)
    {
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

    private static void Call(object command, CommandContext context, ExecutionModes mode, bool hasValue)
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

        if (hasValue)
            value = ((ICommandValue)command).GetValue(context);
        if (mode == ExecutionModes.End)
            (command as ICommandInvoke)?.Register(context, false);

        EvaluationStack.Drop(context.ParameterCount);
        if (hasValue)
            EvaluationStack.Push(value);
    }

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

    private ref int Number(ref int i) => ref StackData[Routine.UserDataCount + ReadIndex(ref i)];

    private int ReadIndex(ref int i)
    {
        var program = Routine.Program;
        var value = (program[i] << 8) | program[i + 1];
        i += 2;
        return value;
    }

    private int ReadInt(ref int i) => (ReadIndex(ref i) << 16) | ReadIndex(ref i);
}
