namespace Kelmora.ScriptingV2;

/// <summary>A named part of a script that runs in parallel with the main program.</summary>
/// <param name="BeginScopeI">The index of the block with the commands of the sub-routine.</param>
/// <param name="EndScopeI">The index after the last block of the sub-routine.</param>
public readonly record struct SubRoutine(string Name, int BeginScopeI, int EndScopeI)
{
    public override string ToString() => $"{Name} Scopes [{BeginScopeI} - {EndScopeI}]";
}
