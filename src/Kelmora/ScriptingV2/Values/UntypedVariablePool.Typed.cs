/*
 * Keeps the latest values of type T in a ring that everything using T shares through Instance.
 * Allocate stores a value and returns its index, by which Get and GetMutable reach it. Keep and
 * PutBack use a separate stack, so saving a slot takes no place in the ring.
 */
using System.Globalization;

namespace Kelmora.ScriptingV2;

/// <inheritdoc/>
public sealed class UntypedVariablePool<T> : UntypedVariablePool
{
    public static readonly UntypedVariablePool<T> Instance = new();

    private readonly Stack<T> _kept = new();

    public readonly T[] Values = new T[PoolSize];

    private UntypedVariablePool()
    {
    }

    public override Type Type => typeof(T);

    public byte Allocate(T value)
    {
        // Wraps from slot 31 to 0, since (31 + 1) % 32 is 0, and so overwrites the oldest value.
        var index = (byte)((uint)(LastIndex + 1) % PoolSize);
        LastIndex = index;
        Values[index] = value;
        return index;
    }

    public T Get(int index) => Values[index];

    public ref T GetMutable(int index) => ref Values[index];

    public override string GetAsString(int index) => Values[index] switch
    {
        null => "null",
        IFormattable value => value.ToString(null, CultureInfo.InvariantCulture),
        var value => value.ToString() ?? "",
    };

    protected override void Forget() => Array.Clear(Values);

    internal override void Keep(int index) => _kept.Push(Values[index]);

    internal override void PutBack(int index) => Values[index] = _kept.Pop();
}
