namespace Kelmora.ScriptingV2;

/// <summary>A variable that a script has declared.</summary>
/// <param name="DataIndex">The index among the numbers or among the objects that the script stores.</param>
/// <param name="IsExtern">True when the code that runs the script sets the value.</param>
public readonly record struct Variable(Variable.Types Type, string Name, int DataIndex, bool IsExtern)
{
    public enum Types { None, Float, Int, Object }

    public bool IsValid => Type != Types.None;

    public override string ToString() => $"{Type} {Name}";
}
