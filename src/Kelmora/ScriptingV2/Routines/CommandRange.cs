namespace Kelmora.ScriptingV2;

/// <summary>A range of commands. The end is exclusive.</summary>
public readonly record struct CommandRange(int BeginI, int EndI)
{
    public override string ToString() => $"{BeginI} to {EndI}";
}
