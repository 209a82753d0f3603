using System.Runtime.CompilerServices;

namespace Kelmora.ScriptingV2;

/// <summary>
/// A value of any type in a script: an index into the pool of its type. It is valid only during the command that
/// created it, so read the value from it to keep it.
/// </summary>
public readonly partial struct EvalVariable
{
    public static readonly EvalVariable Invalid;

    public readonly UntypedVariablePool? Pool;

    // The index is as wide as a register, because these values are copied often, and a byte is slower to copy.
    private readonly nint _index;

    private EvalVariable(UntypedVariablePool pool, byte index)
    {
        Pool = pool;
        _index = index;
    }

    public byte Index => (byte)_index;

    public byte Revision => Pool?.Revision ?? 0;

    [MemberNotNullWhen(true, nameof(Pool))]
    public bool IsValid => Pool is not null;

    public Type? InnerType => Pool?.Type;

    public bool IsObjectPool => Pool is UntypedVariablePool<object?>;

    private bool IsNull => !IsValid || (Pool is UntypedVariablePool<object?> objects && objects.Values[Index] is null);

    public static implicit operator EvalVariable(bool value) => IntlCreate(value);
    public static implicit operator EvalVariable(int value) => IntlCreate(value);
    public static implicit operator EvalVariable(float value) => IntlCreate(value);
    public static implicit operator EvalVariable(double value) => IntlCreate(value);
    public static implicit operator EvalVariable(string? value) => CreateAny(value);

    /// <summary>Creates a script value of any object, or of null.</summary>
    public static EvalVariable CreateAny(object? value) => IntlCreate(value);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static EvalVariable IntlCreate<T>(T value)
    {
        var pool = UntypedVariablePool<T>.Instance;
        return new EvalVariable(pool, pool.Allocate(value));
    }

    public override string ToString() => Pool?.GetAsString(Index) ?? "-invalid-";
}
