namespace Kelmora.ScriptingV2;

/// <summary>A named part of a script that runs beside the main program.</summary>
/// <param name="BeginScopeI">The block of its commands.</param>
/// <param name="EndScopeI">One past the last block inside it.</param>
public readonly record struct SubRoutine(string Name, int BeginScopeI, int EndScopeI)
{
    public override string ToString() => $"{Name} Scopes [{BeginScopeI} - {EndScopeI}]";
}
