namespace Kelmora.Tests.Mathematics;

internal static class ControlledFrame
{
    /// <summary>Puts an object into the world for one frame.</summary>
    public static void Run(SceneObject thing)
    {
        Scenes.Active.Add(thing);
        FrameLoop.Step();
        thing.DestroyNow();
    }
}
