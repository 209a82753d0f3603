namespace Kelmora.ScriptingV2;

/// <summary>
/// The instructions of the interpreter. In a program, the operands follow the byte of their instruction.
/// </summary>
public static class Operation
{
    public enum Types : byte
    {
        SaveFloat, SaveInt, SaveObject,
        LoadFloat, LoadInt, LoadObject,
        CompareAnd, CompareOr,
        CompareEqual, CompareNEqual, CompareLEqual, CompareGEqual, CompareLess, CompareGreater,
        Add, Subtract, Multiply, Divide, Power, Modulus,
        PushBool, PushInt, PushFloat, PushObject,
        PushValue, InvokeSustained, InvokeSustainedValue,
        Pop,
        CallRoutine, AwaitRoutine, CancelRoutine,
        GetIsStalled,
        BoolInvert,
    }

    /// <summary>
    /// The precedence of an operator: a higher one is computed first. "And" and "or" have the same precedence.
    /// </summary>
    public static int GetPrecedence(Types operation) => operation switch
    {
        Types.CompareAnd or Types.CompareOr => 0,
        >= Types.CompareEqual and <= Types.CompareGreater => 1,
        Types.Add or Types.Subtract => 2,
        Types.Multiply or Types.Divide => 3,
        Types.Modulus => 4,
        Types.Power => 5,
        _ => 6,
    };

    /// <summary>The number of bytes of an instruction, with its operands.</summary>
    public static int GetLength(Types operation) => Lengths[(int)operation];

    private static ReadOnlySpan<byte> Lengths =>
    [
        3, 3, 3, 3, 3, 3,
        1, 1, 1, 1, 1, 1, 1, 1,
        1, 1, 1, 1, 1, 1,
        2, 5, 5, 3,
        5, 7, 7,
        1,
        3, 3, 3,
        1, 1,
    ];
}
