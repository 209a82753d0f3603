namespace Kelmora.ScriptingV2;

/// <summary>Gives a command access to its stored data after its call, for example in a callback.</summary>
public readonly record struct CommandReference(Execution Execution, int CommandI, int DataIndex)
{
    public ref int UserData => ref Execution.StackData[DataIndex];

    public bool IsValid => true;

    /// <summary>Does nothing, because the owner of an execution updates it anyway.</summary>
    public void WakeUp()
    {
    }
}
