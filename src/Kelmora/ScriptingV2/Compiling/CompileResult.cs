namespace Kelmora.ScriptingV2;

/// <summary>The result of compiling a piece of a script. The default value means that the text is unknown.</summary>
/// <param name="Compiler">The compiler that knows the text; null when none does.</param>
/// <param name="Parameters">The number of values that the compiled code leaves on the stack.</param>
public readonly record struct CompileResult(IInstructionCompiler? Compiler, int Parameters = 0)
{
    public bool IsValid => Compiler is not null;

    public static CompileResult operator +(CompileResult a, CompileResult b) =>
        new(a.Compiler ?? b.Compiler, a.Parameters + b.Parameters);

    public override string ToString() => $"{(IsValid ? "Valid" : "Invalid")} {Parameters}";
}
