namespace Kelmora.ScriptingV2;

/// <summary>
/// The last values of one type that scripts have made. A value is read through its <see cref="EvalVariable"/> until
/// that many newer ones have taken its place, so making values costs no memory.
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

    /// <summary>What scripts had in hand would keep the whole world of a game alive that has ended.</summary>
    internal static void ForgetAll()
    {
        foreach (var pool in All)
            pool.Forget();
    }

    protected abstract void Forget();

    /// <summary>Sets a value aside while other scripts run; put back in the opposite order.</summary>
    internal abstract void Keep(int index);

    internal abstract void PutBack(int index);
}
