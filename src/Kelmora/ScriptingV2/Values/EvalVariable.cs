namespace Kelmora.ScriptingV2;

/// <summary>
/// Any value a script computes with: a handle into the pool of its type. It is meant for the command that made it;
/// who wants to keep the value reads it out.
/// </summary>
public readonly partial struct EvalVariable
{
    public static readonly EvalVariable Invalid;

    public readonly UntypedVariablePool? Pool;
    public readonly byte Index;
    public readonly byte Revision;

    private EvalVariable(UntypedVariablePool pool, byte index)
    {
        Pool = pool;
        Index = index;
        Revision = pool.Revision;
    }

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

    /// <summary>Any object as a script value; null is one too.</summary>
    public static EvalVariable CreateAny(object? value) => IntlCreate(value);

    public static EvalVariable IntlCreate<T>(T value)
    {
        var pool = UntypedVariablePool<T>.Instance;
        return new EvalVariable(pool, pool.Allocate(value));
    }

    public override string ToString() => Pool?.GetAsString(Index) ?? "-invalid-";
}
