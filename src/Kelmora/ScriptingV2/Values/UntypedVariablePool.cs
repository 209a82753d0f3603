namespace Kelmora.ScriptingV2;

/// <summary>
/// The latest values of one type that scripts have created. An <see cref="EvalVariable"/> can be read until
/// <see cref="PoolSize"/> newer values have been created. So creating values allocates no memory.
/// </summary>
public abstract class UntypedVariablePool
{
    public const int PoolSize = 32;

    private static readonly List<UntypedVariablePool> All = [];

    protected UntypedVariablePool() => All.Add(this);

    public byte LastIndex { get; protected set; }

    public byte Revision => 0;

    public abstract Type Type { get; }

    public abstract string GetAsString(int index);

    /// <summary>Clears all pools, because their objects would keep the world of an ended game in memory.</summary>
    internal static void ForgetAll()
    {
        foreach (var pool in All)
            pool.Forget();
    }

    protected abstract void Forget();

    /// <summary>
    /// Stores a value while other scripts run. <see cref="PutBack"/> restores the stored values in the opposite order.
    /// </summary>
    internal abstract void Keep(int index);

    internal abstract void PutBack(int index);
}
