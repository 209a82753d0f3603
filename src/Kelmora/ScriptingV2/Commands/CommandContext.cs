using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>What a command can know and ask for during a call: its arguments, its memory, its script.</summary>
/// <param name="CommandI">Where the command stands in its routine.</param>
/// <param name="DataIndex">Its slot.</param>
public readonly record struct CommandContext(Execution Execution, int CommandI, int DataIndex, int ParameterCount)
{
    /// <summary>The number this use of the word remembers; 0 at first.</summary>
    public ref int UserData => ref Execution.StackData[DataIndex];

    /// <summary>The object this use of the word remembers; null at first.</summary>
    public ref object? UserDataObject => ref Execution.DynStackData[DataIndex];

    public IExecutionContext? Context => Execution.Context;

    public Command Command => Execution.Routine.Commands[CommandI];

    /// <summary>The innermost block around the command.</summary>
    public Scope Scope => Execution.Routine.Scopes[Command.ScopeI];

    /// <summary>Whether the script stood at this very command when the step began, not further inside its block.</summary>
    public bool IsFrontier => Execution.IsFrontier(CommandI);

    public CommandReference CmdReference => new(Execution, CommandI, DataIndex);

    /// <summary>An argument, converted to what the command needs.</summary>
    public T? GetParameter<T>(int index)
    {
        if ((uint)index < (uint)ParameterCount)
            return EvaluationStack.Peek(ParameterCount - index).ConvertTo<T>();

        Log.Error($"Invalid parameter index {index} / {ParameterCount}");
        return default;
    }

    /// <summary>A value that the context knows by name.</summary>
    public EvalVariable GetVariable(string? name)
    {
        if (name is null || Context is not IValueContainer container)
            return EvalVariable.Invalid;

        var parser = new TextParser(name);
        return container.GetValue(ref parser);
    }

    /// <summary>The object of a type that the script runs for, or that its context can supply.</summary>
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

    /// <summary>Makes the script wait here until the next step.</summary>
    public void SetStalled() => Execution.SetStallCommand(CommandI);
}
