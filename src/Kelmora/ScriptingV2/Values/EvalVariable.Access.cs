namespace Kelmora.ScriptingV2;

public readonly partial struct EvalVariable
{
    public bool IsType<T>() => typeof(T).IsValueType
        ? Pool is UntypedVariablePool<T>
        : Pool is UntypedVariablePool<object?> objects && objects.Values[Index] is T;

    /// <summary>
    /// Returns the value without converting it. Throws for another value type, and returns null for another class.
    /// </summary>
    public T? Get<T>()
    {
        if (typeof(T).IsValueType)
            return ((UntypedVariablePool<T>?)Pool ?? throw new InvalidCastException("There is no value.")).Values[Index];

        return Pool is UntypedVariablePool<object?> objects && objects.Values[Index] is T value ? value : default;
    }

    public ref T GetMutable<T>()
    {
        if (Pool is UntypedVariablePool<T> own)
            return ref own.Values[Index];

        throw new InvalidOperationException($"Pool is of type {InnerType} but is required mutable {typeof(T)}");
    }

    /// <summary>
    /// Converts the value to the type that a command needs. Numbers are converted to other numbers, and every value to
    /// text. If a value doesn't fit, the result is the default of the type; only an object of the wrong class throws.
    /// </summary>
    public T? ConvertTo<T>()
    {
        if (!typeof(T).IsValueType)
        {
            if (typeof(T) == typeof(string))
                return (T)(object)ToString();
            return Pool is UntypedVariablePool<object?> objects ? (T?)objects.Values[Index] : default;
        }

        if (Pool is UntypedVariablePool<T> own)
            return own.Values[Index];
        if (typeof(T) == typeof(float))
            return (T)(object)ToFloat();
        if (typeof(T) == typeof(int))
            return (T)(object)ToInt();
        if (typeof(T) == typeof(EvalVariable))
            return (T)(object)this;

        return default;
    }

    private float ToFloat() => Pool switch
    {
        UntypedVariablePool<int> ints => ints.Values[Index],
        UntypedVariablePool<double> doubles => (float)doubles.Values[Index],
        UntypedVariablePool<bool> bools => bools.Values[Index] ? 1 : 0,
        _ => 0,
    };

    private int ToInt() => Pool switch
    {
        UntypedVariablePool<float> floats => (int)floats.Values[Index],
        UntypedVariablePool<double> doubles => (int)doubles.Values[Index],
        UntypedVariablePool<bool> bools => bools.Values[Index] ? 1 : 0,
        _ => 0,
    };
}
