namespace Kelmora.Foundation;

/// <summary>
/// A component of which the game keeps one within reach. The newest takes over; it stays known after its
/// end, so ask <c>Instance.IsAlive()</c> where there may be none.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    protected Singleton() => Instance = (T)this;

    public static T? Instance { get; private set; }
}
