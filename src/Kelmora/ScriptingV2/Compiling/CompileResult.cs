namespace Kelmora.ScriptingV2;

/// <summary>What became of a piece of script text; the default says that nobody knew it.</summary>
/// <param name="Compiler">Who accepted the text.</param>
/// <param name="Parameters">How many values its code leaves behind.</param>
public readonly record struct CompileResult(IInstructionCompiler? Compiler, int Parameters = 0)
{
    public bool IsValid => Compiler is not null;

    public static CompileResult operator +(CompileResult a, CompileResult b) =>
        new(a.Compiler ?? b.Compiler, a.Parameters + b.Parameters);

    public override string ToString() => $"{(IsValid ? "Valid" : "Invalid")} {Parameters}";
}
