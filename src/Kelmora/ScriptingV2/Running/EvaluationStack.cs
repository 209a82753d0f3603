using System.Runtime.CompilerServices;

namespace Kelmora.ScriptingV2;

/// <summary>
/// The values commands compute with. All executions share it, each command using only what lies above the values it
/// found, so that a script can run others from inside a command.
/// </summary>
internal static class EvaluationStack
{
    private static EvalVariable[] _items = new EvalVariable[64];
    private static int _count;
    private static int _floor;

    /// <summary>The n-th value from the top; 1 is the top itself.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ref readonly EvalVariable Peek(int n)
    {
        if (_count - n < _floor)
            ThrowEmpty();
        return ref _items[_count - n];
    }

    public static void Push(EvalVariable value)
    {
        if (_count == _items.Length)
            Array.Resize(ref _items, _count * 2);
        _items[_count++] = value;
    }

    public static EvalVariable Pop()
    {
        Drop(1);
        return _items[_count];
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static void Drop(int count)
    {
        if (_count - count < _floor)
            ThrowEmpty();
        _count -= count;
    }

    /// <summary>Begins a command and returns what <see cref="Leave"/> needs.</summary>
    public static int Enter()
    {
        var outer = _floor;
        _floor = _count;
        return outer;
    }

    /// <summary>Ends a command and tells whether it left nothing behind.</summary>
    public static bool Leave(int outer)
    {
        var isClean = _count == _floor;
        _count = _floor;
        _floor = outer;
        return isClean;
    }

    /// <summary>Saves the values below from being overwritten in their pools by other scripts.</summary>
    public static void Keep()
    {
        for (var i = 0; i < _count; i++)
            _items[i].Pool?.Keep(_items[i].Index);
    }

    public static void PutBack()
    {
        for (var i = _count - 1; i >= 0; i--)
            _items[i].Pool?.PutBack(_items[i].Index);
    }

    private static void ThrowEmpty() => throw new InvalidOperationException("The command has too few values.");
}
