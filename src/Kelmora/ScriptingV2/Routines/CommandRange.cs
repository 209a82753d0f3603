namespace Kelmora.ScriptingV2;

/// <summary>A run of commands, its end exclusive.</summary>
public readonly record struct CommandRange(int BeginI, int EndI)
{
    public override string ToString() => $"{BeginI} to {EndI}";
}
