namespace Kelmora.Foundation;

/// <summary>
/// A component of which the game has one, reachable from everywhere. The newest one replaces the others. A destroyed
/// one is still returned, so check <c>Instance.IsAlive()</c>.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    protected Singleton() => Instance = (T)this;

    public static T? Instance { get; private set; }
}
