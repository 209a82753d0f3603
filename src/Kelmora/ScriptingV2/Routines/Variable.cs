namespace Kelmora.ScriptingV2;

/// <summary>A variable declared by a script.</summary>
/// <param name="DataIndex">Its place among the numbers, or among the object slots.</param>
/// <param name="IsExtern">Set by whoever runs the script.</param>
public readonly record struct Variable(Variable.Types Type, string Name, int DataIndex, bool IsExtern)
{
    public enum Types { None, Float, Int, Object }

    public bool IsValid => Type != Types.None;

    public override string ToString() => $"{Type} {Name}";
}
