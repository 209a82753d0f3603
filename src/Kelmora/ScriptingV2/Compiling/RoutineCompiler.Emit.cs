/*
 * Writes the program bytes of the part that is being compiled. The Push methods append an
 * operation byte and its operands to _part, and return how many values the code leaves on the
 * stack. Objects and commands go into _values, and the bytes hold only their index. Flags collect
 * in _part.PendingFlags until the command is closed, so a call has to be pushed before that, and
 * after the code for its arguments.
 */
using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    /// <summary>The slot index of a command that stores no data.</summary>
    internal const int NoSlot = ushort.MaxValue;

    /// <summary>Emits a call of a command, using the object that all scripts share.</summary>
    public CompileResult PushCommand<T>(int parameterCount = 0, CompileResult values = default)
        where T : class, ICommand, new() => PushCommand(StaticInstance<T>.Item, parameterCount, values);

    /// <summary>Emits a call of a command.</summary>
    /// <param name="parameterCount">The number of values that the command takes from the stack.</param>
    /// <param name="values">The result of compiling the command's arguments.</param>
    /// <returns>The result for the arguments and the call together.</returns>
    public CompileResult PushCommand(ICommand command, int parameterCount = 0, CompileResult values = default)
    {
        // A shortage is only logged and the call is still emitted, which is why the count in the
        // result is kept from falling below 0.
        if (values.Parameters < parameterCount)
            Report(_position, $"{command.GetType().Name} takes {parameterCount} values, not {Math.Max(0, values.Parameters)}");

        var isInvoked = command is ICommandInvoke or ICommandInvokeOnce or ICommandSustained;
        // A command with both an effect and a value returns the value only where an expression
        // requires a type. Elsewhere it runs for its effect and leaves nothing on the stack.
        var isValue = command is ICommandValue && (Expression.RequiredType is not null || !isInvoked);
        if (!isInvoked && !isValue)
            throw new NotImplementedException($"Unknown command {command}");

        if (command is ICommandInvokeOnce)
            MarkCommandFlag(CommandFlags.HasBeginInvoke);
        if (command is ICommandInvoke)
            MarkCommandFlag(CommandFlags.HasBeginInvoke | CommandFlags.HasEndInvoke);
        if (command is ICommandSustained)
            MarkCommandFlag(CommandFlags.HasSustain);
        if (command is ICommandLoud)
            MarkCommandFlag(CommandFlags.IsLoud);

        // Every use takes a new slot, so two uses of one shared command object keep separate data.
        // A command with both interfaces gets only a number slot.
        var slot = command switch
        {
            ICommandUserData => _userDataCount++,
            ICommandUserDataObj => _userDataObjCount++,
            _ => NoSlot,
        };
        // PushValue is the only one of the three without a slot among its operands. The condition
        // for emitting the slot below has to match this choice, or the operands would be misread.
        Emit(!isValue ? Operation.Types.InvokeSustained
            : slot == NoSlot ? Operation.Types.PushValue
            : Operation.Types.InvokeSustainedValue);
        EmitIndex(FindValue(command));
        if (!isValue || slot != NoSlot)
            EmitIndex(slot, NoSlot);
        EmitIndex(parameterCount);

        // With 3 values, of which the command takes 2 and returns 1, the result is 3 - 2 + 1 = 2.
        return new CompileResult(Instructions, Math.Max(0, values.Parameters - parameterCount) + (isValue ? 1 : 0));
    }

    public CompileResult PushConstant(bool value)
    {
        Emit(Operation.Types.PushBool);
        _part.Program.Add(value ? (byte)1 : (byte)0);
        return new CompileResult(Instructions, 1);
    }

    public CompileResult PushConstant(int value)
    {
        Emit(Operation.Types.PushInt);
        EmitInt(value);
        return new CompileResult(Instructions, 1);
    }

    public CompileResult PushConstant(float value)
    {
        Emit(Operation.Types.PushFloat);
        EmitInt(BitConverter.SingleToInt32Bits(value));
        return new CompileResult(Instructions, 1);
    }

    public CompileResult PushObject(object? value)
    {
        Emit(Operation.Types.PushObject);
        EmitIndex(FindValue(value));
        return new CompileResult(Instructions, 1);
    }

    public CompileResult PushCallRoutine(int routineI) => PushRoutine(Operation.Types.CallRoutine, routineI,
        CommandFlags.HasBeginInvoke | CommandFlags.HasEndInvoke | CommandFlags.HasSustain);

    public CompileResult PushAwaitRoutine(int routineI) =>
        PushRoutine(Operation.Types.AwaitRoutine, routineI, CommandFlags.HasSustain);

    public CompileResult PushCancelRoutine(int routineI) =>
        PushRoutine(Operation.Types.CancelRoutine, routineI, CommandFlags.HasBeginInvoke);

    /// <summary>Emits code that checks whether the command has just asked to wait, and cancels that wait.</summary>
    public CompileResult PushGetIsStalled(CompileResult values = default)
    {
        Emit(Operation.Types.GetIsStalled);
        return values + new CompileResult(Instructions, 1);
    }

    private CompileResult PushRoutine(Operation.Types operation, int routineI, CommandFlags flags)
    {
        Emit(operation);
        EmitIndex(routineI);
        MarkCommandFlag(flags);
        return Accept();
    }

    private void EmitSave(Variable variable) => EmitVariable(Operation.Types.SaveFloat, variable);

    private void EmitLoad(Variable variable) => EmitVariable(Operation.Types.LoadFloat, variable);

    private void EmitVariable(Operation.Types first, Variable variable)
    {
        if (!variable.IsValid)
            throw new NotImplementedException($"Unknown type of variable {variable}");

        // Needs the saving and the loading operations to stand in the same order as the variable
        // types from Float on. A new type needs its operation at the same offset in both groups.
        Emit(first + (byte)(variable.Type - Variable.Types.Float));
        EmitIndex(variable.DataIndex);
    }

    private int FindValue(object? value)
    {
        // Texts match by content, everything else by reference, null included. Repeated texts and
        // shared command objects therefore take one entry.
        var index = _values.FindIndex(known => ReferenceEquals(known, value) || (known is string text && text.Equals(value)));
        if (index >= 0)
            return index;

        _values.Add(value);
        return _values.Count - 1;
    }

    private void Emit(Operation.Types operation) => _part.Program.Add((byte)operation);

    private void EmitIndex(int index, int highest = NoSlot - 1)
    {
        // An index has 2 bytes, so without this check 65536 would be written as 0 and mean another
        // entry. Only the slot operand lets NoSlot through.
        if (index > highest)
            throw new ScriptException("The script is too long");

        _part.Program.Add((byte)(index >> 8));
        _part.Program.Add((byte)index);
    }

    private void EmitInt(int value)
    {
        // The highest byte goes first, as in EmitIndex: 258 becomes 0, 0, 1, 2.
        for (var shift = 24; shift >= 0; shift -= 8)
            _part.Program.Add((byte)(value >> shift));
    }
}
