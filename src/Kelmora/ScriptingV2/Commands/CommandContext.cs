using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>
/// What a command can use during a call: its arguments, its stored data, and the script that runs it.
/// </summary>
/// <param name="CommandI">The index of the command in its routine.</param>
/// <param name="DataIndex">The index of the slot in which this use of the command stores data.</param>
public readonly record struct CommandContext(Execution Execution, int CommandI, int DataIndex, int ParameterCount)
{
    /// <summary>A number that this use of the command can store; 0 at first.</summary>
    public ref int UserData => ref Execution.StackData[DataIndex];

    /// <summary>An object that this use of the command can store; null at first.</summary>
    public ref object? UserDataObject => ref Execution.DynStackData[DataIndex];

    public IExecutionContext? Context => Execution.Context;

    public Command Command => Execution.Routine.Commands[CommandI];

    /// <summary>The innermost block that contains the command.</summary>
    public Scope Scope => Execution.Routine.Scopes[Command.ScopeI];

    /// <summary>
    /// True when the script stood at exactly this command when the step began, and not at a later one in its block.
    /// </summary>
    public bool IsFrontier => Execution.IsFrontier(CommandI);

    /// <summary>Lets the script go on behind the innermost block around this command. Does nothing for a command outside all blocks.</summary>
    public void LeaveBlock()
    {
        if (Command.ScopeI >= 0)
            Execution.SetMinimumCommand(Scope.Commands.EndI);
    }

    public CommandReference CmdReference => new(Execution, CommandI, DataIndex);

    /// <summary>Returns an argument, converted to the requested type.</summary>
    public T? GetParameter<T>(int index)
    {
        if ((uint)index < (uint)ParameterCount)
            return EvaluationStack.Peek(ParameterCount - index).ConvertTo<T>();

        Log.Error($"Invalid parameter index {index} / {ParameterCount}");
        return default;
    }

    /// <summary>Returns the value that the script's context has for this name.</summary>
    public EvalVariable GetVariable(string? name)
    {
        if (name is null || Context is not IValueContainer container)
            return EvalVariable.Invalid;

        var parser = new TextParser(name);
        return container.GetValue(ref parser);
    }

    /// <summary>
    /// Returns the script's context if it has the requested type, or else an object of that type from the context.
    /// </summary>
    public T? GetVariable<T>(string? name = null)
    {
        if (Context is T context)
            return context;

        if (Context is ITypedValueContianer<T> container)
        {
            var parser = new TextParser(name ?? "");
            var value = container.GetValue(ref parser);
            if (!EqualityComparer<T>.Default.Equals(value, default))
                return value;
        }

        if (Context is ITypedValueConverter<T> converter)
        {
            var value = converter.GetValue();
            if (!EqualityComparer<T>.Default.Equals(value, default))
                return value;
        }

        return GetVariable(name).ConvertTo<T>();
    }

    /// <summary>Makes the script wait at this command until the next step.</summary>
    public void SetStalled() => Execution.SetStallCommand(CommandI);
}
