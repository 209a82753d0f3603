namespace Kelmora.ScriptingV2;

/// <summary>Leads a command back to its slot after its call, for example from a callback.</summary>
public readonly record struct CommandReference(Execution Execution, int CommandI, int DataIndex)
{
    public ref int UserData => ref Execution.StackData[DataIndex];

    public bool IsValid => true;

    /// <summary>Nothing sleeps: every execution is stepped by its owner.</summary>
    public void WakeUp()
    {
    }
}
