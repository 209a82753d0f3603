using Kelmora.Terrain;

namespace Kelmora.Tests.Terrain;

/// <summary>The fog as it is shown, and as it is saved.</summary>
public class SightPictureTests
{
    private static readonly Vector2 Place = SightLand.PlaceOf(20, 20);

    [Fact]
    public void Nothing_fades_in_at_the_start_and_later_changes_fade_softly()
    {
        using var world = new TestWorld();
        var land = new SightLand(40, 40);
        var manager = Show(world, land);
        land.Look(1, Place, 10);
        Frame();
        Assert.Equal((255, 255), ShownAt(20, 20));

        land.System.RegisterAgent(1, default, false);
        var frames = 0;
        for (var before = 255; ShownAt(20, 20).Seen > 0; before = ShownAt(20, 20).Seen)
        {
            Frame();
            Assert.InRange(before - ShownAt(20, 20).Seen, 1, 3);
            frames++;
        }
        Assert.InRange(frames, 95, 110);
        Assert.Equal((255, 0), ShownAt(20, 20));

        // Without changes, nothing is sent to the graphics card.
        Frame();
        var version = manager.DisplayedOutput!.TextureData.Version;
        Frame();
        Assert.Equal(version, manager.DisplayedOutput.TextureData.Version);

        void Frame()
        {
            land.System.UpdateContexts();
            manager.BeginUpdateMap(1 / 60f);
            manager.EndUpdateMap();
            world.Step();
        }

        (int Known, int Seen) ShownAt(int x, int y)
        {
            var pixel = manager.DisplayedOutput!.TextureData.Pixels<ushort>()[x + y * 40];
            return (pixel & 255, pixel >> 8);
        }
    }

    [Fact]
    public void Known_land_survives_a_restart_and_visible_land_is_never_forgotten()
    {
        using var world = new TestWorld();
        var land = new SightLand(128, 128);
        land.Look(1, SightLand.PlaceOf(60, 60), 40);
        land.Update();
        var saved = new byte[32];
        Show(world, land).Serialize(0, saved, 16, 16);

        var later = new SightLand(128, 128);
        later.Look(1, SightLand.PlaceOf(20, 100), 10);
        later.Update();
        Show(world, later).Deserialize(0, saved, 16, 16);
        for (var i = 4; i < 128; i += 8)
            for (var j = 4; j < 128; j += 8)
                Assert.Equal(land.System.GetLOSAt(0, new(j, i)).IsDiscovered || later.Seen(j, i) > 127, later.System.GetLOSAt(0, new(j, i)).IsDiscovered);
        Assert.Equal(LOSSystem.ContextCell.Visible, later.System.GetLOSAt(0, new(20, 100)));
        Assert.InRange(Known(later) / (float)Known(land), 0.8f, 1.3f);

        static int Known(SightLand land) => land.System.Contexts[0].Map.AsSpan().ToArray().Count(cell => cell.IsDiscovered);
    }

    [Fact]
    public void The_fog_stays_lifted_while_any_holder_wants_it_lifted()
    {
        using var world = new TestWorld();
        var manager = Show(world, new SightLand(40, 40));
        manager.RegisterDisabled(true);
        manager.RegisterDisabled(true);
        manager.RegisterDisabled(false);
        Assert.True(manager.DisplayedOutput!.IsDisabled);
        Assert.NotSame(manager.DisplayedOutput.TextureData, manager.DisplayedOutput.OutputTexture);
        manager.RegisterDisabled(false);
        Assert.Same(manager.DisplayedOutput.TextureData, manager.DisplayedOutput.OutputTexture);
    }

    private static LOSManager Show(TestWorld world, SightLand land)
    {
        var manager = world.Add<LOSManager>();
        manager.Initialise(land.System);
        manager.SetActiveContextId(0);
        return manager;
    }
}
