namespace Kelmora.Engine;

/// <summary>
/// A static value that begins anew with every run of the game, whatever the last run left in it:
/// <c>private static readonly RunValue&lt;int&gt; Holds = new();</c>
/// </summary>
public sealed class RunValue<T>(Func<T>? begin = null)
{
    private T _value = begin is null ? default! : begin();
    private int _run = Scenes.Run;

    public T Value
    {
        get
        {
            if (_run != Scenes.Run)
                (_run, _value) = (Scenes.Run, begin is null ? default! : begin());
            return _value;
        }
        set => (_run, _value) = (Scenes.Run, value);
    }
}
