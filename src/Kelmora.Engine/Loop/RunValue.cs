namespace Kelmora.Engine;

/// <summary>
/// A static value that starts afresh in every run of the game, whatever the last run left in it: <c>private static
/// readonly RunValue&lt;int&gt; Holds = new();</c>
/// </summary>
public sealed class RunValue<T> : RunValue
{
    private readonly Func<T>? _begin;
    private T _value;
    private int _run;

    public RunValue(Func<T>? begin = null)
    {
        _begin = begin;
        _value = begin is null ? default! : begin();
        _run = Scenes.Run;
    }

    public T Value
    {
        get
        {
            if (_run != Scenes.Run)
            {
                _value = _begin is null ? default! : _begin();
                _run = Scenes.Run;
            }
            return _value;
        }
        set
        {
            _run = Scenes.Run;
            _value = value;
        }
    }

    private protected override void Forget() => _value = default!;
}

/// <summary>
/// Keeps a list of all run values, so that they can drop their contents when a run ends. A single one left could keep
/// the whole old world in memory.
/// </summary>
public abstract class RunValue
{
    private static readonly List<RunValue> All = [];

    // Locked because run values are static, and any thread may be the first to use their class.
    private protected RunValue()
    {
        lock (All)
            All.Add(this);
    }

    internal static void ForgetAll()
    {
        lock (All)
            foreach (var value in All)
                value.Forget();
    }

    private protected abstract void Forget();
}
