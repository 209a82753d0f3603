namespace Kelmora.Engine;

public static class Liveness
{
    /// <summary>True when the reference is not null and its object has not been destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) =>
        thing is not null && (thing is not EngineObject { IsDestroyed: true });
}
