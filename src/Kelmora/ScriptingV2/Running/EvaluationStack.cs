using System.Runtime.CompilerServices;

namespace Kelmora.ScriptingV2;

/// <summary>
/// The values with which commands calculate. All executions share this stack, but each command can only use the values
/// that were added since it began. So a command can run other scripts.
/// </summary>
internal static class EvaluationStack
{
    private static EvalVariable[] _items = new EvalVariable[64];
    private static int _count;
    private static int _floor;

    /// <summary>The n-th value from the top; 1 is the top value.</summary>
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

    /// <summary>Begins a command. Pass the result to <see cref="Leave"/>.</summary>
    public static int Enter()
    {
        var outer = _floor;
        _floor = _count;
        return outer;
    }

    /// <summary>Ends a command and removes the values that it has left. Returns true when there were none.</summary>
    public static bool Leave(int outer)
    {
        var isClean = _count == _floor;
        _count = _floor;
        _floor = outer;
        return isClean;
    }

    /// <summary>Stores copies of the values, because other scripts can overwrite them in their pools.</summary>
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
