namespace Kelmora.ScriptingV2;

/// <summary>A block of a script. Its commands include those of the blocks inside it.</summary>
public readonly record struct Scope(int Depth, int ParentScopeI, CommandRange Commands)
{
    public override string ToString() => $"{new string(' ', Depth)}[{Commands}]";
}
