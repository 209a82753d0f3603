using Kelmora.Content;
using Kelmora.Hud;

namespace Kelmora.Desktop.Tests;

public class QuietTests
{
    /// <summary>Income arrives now and then, and its text is written anew; all other frames allocate no memory.</summary>
    [Fact]
    public void Frames_without_changes_allocate_no_memory()
    {
        using var game = new PlayedGame(320, 180);
        game.RunUntil(() => AuthoredWorld.IsInView, 3000);
        // The missions are stopped, because their people always move and speak.
        var missions = Game.Instance!.Play.World!.MissionSystemV2!;
        missions.BeginUnload();
        missions.SceneObject.Active = false;
        game.RunUntil(() => UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore, TimeSinceViewMode: > 3 });
        var allocated = new long[40];
        foreach (ref var bytes in allocated.AsSpan())
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Run();
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Array.Sort(allocated);
        Assert.Equal(0, allocated[allocated.Length / 2]);
    }
}
