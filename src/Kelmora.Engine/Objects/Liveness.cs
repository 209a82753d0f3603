namespace Kelmora.Engine;

public static class Liveness
{
    /// <summary>The one test for a reference held anywhere: there, and not destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) =>
        thing is not null && (thing is not EngineObject { IsDestroyed: true });
}
