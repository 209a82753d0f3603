using Kelmora.Content;
using Kelmora.Engine.Graphics;
using Kelmora.Hud;

namespace Kelmora.Desktop.Tests;

public class GrassTests
{
    [Fact]
    public void Grass_stands_in_view_and_is_not_rebuilt_while_the_view_rests()
    {
        using var game = new PlayedGame(320, 180);
        game.RunUntil(() => AuthoredWorld.IsInView, 3000);
        var world = Game.Instance!.Play.World!;
        var grass = world.TerrainDecorations!;
        if (!GraphicsDevice.Current.SupportsCompute)
        {
            Assert.False(grass.Enabled);
            return;
        }
        // On a machine without a graphics card the game begins on a quality without grass.
        if (GraphicsDevice.Current.IsSoftware)
            Assert.Equal(1, QualityManager.Instance!.CurrentQuality);
        QualityManager.Instance!.SetQuality(3, enableAuto: false);
        world.MissionSystemV2!.BeginUnload();
        world.MissionSystemV2.SceneObject.Active = false;
        game.RunUntil(() => UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore, TimeSinceViewMode: > 3 });
        // All kinds are counted, because the place where the story begins decides which of them are in view.
        game.RunUntil(() => grass.Passes.ToArray().All(pass => pass.Buffers.All(kind => kind.IsCountKnown)), 200);
        Assert.InRange(grass.Passes.ToArray().Sum(pass => pass.Buffers.Sum(kind => kind.Count)), 100, 50_000);

        var placed = grass.PlacementCount;
        game.Run(20);
        Assert.Equal(placed, grass.PlacementCount);
    }
}
