/*
 * Plays the placing of a building from the first preview to the payment, with mouse, keys and
 * fingers in a TouchedWorld. Begin hands a shed to the placement manager together with
 * _results.Add, so a placement that is built or cancelled leaves its BuildResult in _results, and
 * the tests compare that list with the coins and the state of the ground. MoveTo, Click and Tap
 * take offsets from the middle of the world, so they are given Ground alone, while positions are
 * compared with world.Middle + Ground.
 */
using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Store;

namespace Kelmora.Tests.Input;

/// <summary>A shed of 2 by 2 for 80 coins out of 500, on free ground.</summary>
public class PlacementTests
{
    private const int Price = 80;

    private static readonly Vector3 Ground = TouchedWorld.GroundPlace;

    /// <summary>
    /// xUnit creates the class anew for each test case, so the list starts empty every time.
    /// </summary>
    private readonly List<BuildResult> _results = [];

    [Fact]
    public void A_click_pays_for_a_building_and_puts_it_under_the_cursor()
    {
        using var world = new TouchedWorld();
        Begin(world);
        world.MoveTo(Ground.X + 2.2f, Ground.Z - 1.3f);
        world.Step(10);
        Assert.True(world.Placement.IsPlacementValid);
        Expect.Less(Vector3.Distance(world.Placement.Instance!.Position, world.Placement.Location), 0.01f);
        world.Device.Press(Key.R);
        world.Step();
        Assert.Equal(1, world.Placement.Orientation);
        Assert.Equal(500, Coins(world), 5);

        world.Press(MouseButton.Left);
        world.Release(MouseButton.Left);
        var built = Assert.Single(_results).Instance!;
        Assert.Equal(500 - Price, Coins(world), 5);
        Assert.Same(world.Ground, built.Container);
        Expect.Less(Vector3.Distance(built.Position, world.Middle + Ground + new Vector3(2.2f, 0, -1.3f)), 1);
        Assert.Equal((false, null), (world.Placement.IsActive, world.Placement.Instance));

        // There is no room for another one in the same place, but beside it.
        Begin(world);
        world.Click(MouseButton.Left, Ground.X + 2.2f, Ground.Z - 1.3f);
        Assert.Equal(2, _results.Count);
        // Sheds with sides of 2 that do not overlap have their middles at least 2 apart, whichever
        // side the second one goes to.
        Expect.AtLeast(Vector3.Distance(built.Position, _results[1].Instance!.Position), 2);
    }

    /// <summary>
    /// RightButton and Escape end the placement, Another replaces it with a new one, and the rest
    /// leave it going on.
    /// </summary>
    public enum Ends { RightButton, Escape, OffTheGround, Unaffordable, FocusLost, SecondFinger, Another }

    [Theory]
    [InlineData(Ends.RightButton, false)]
    [InlineData(Ends.Escape, false)]
    [InlineData(Ends.Another, true)]
    [InlineData(Ends.OffTheGround, true)]
    [InlineData(Ends.Unaffordable, true)]
    [InlineData(Ends.FocusLost, true)]
    [InlineData(Ends.SecondFinger, true)]
    public void A_cancelled_placement_costs_nothing(Ends end, bool goesOn)
    {
        using var world = new TouchedWorld();
        // A price of 5000 exceeds the 500 coins at hand, so even a click on free ground must be
        // turned down.
        Begin(world, end == Ends.Unaffordable ? 5000 : Price);
        world.MoveTo(Ground.X, Ground.Z);
        world.Step();
        switch (end)
        {
            case Ends.RightButton: world.Click(MouseButton.Right, Ground.X, Ground.Z); break;
            case Ends.Escape: world.Device.Press(Key.Escape); world.Step(2); break;
            case Ends.OffTheGround: world.Click(MouseButton.Left, Ground.X + 20, Ground.Z); break;
            case Ends.Unaffordable: world.Click(MouseButton.Left, Ground.X, Ground.Z); break;
            case Ends.FocusLost: world.Device.Focus(false); FrameLoop.TellFocus(false); world.Step(3); break;
            case Ends.Another: Begin(world); break;
            case Ends.SecondFinger:
                // The second finger comes down before the first is lifted, so neither release may
                // count as a tap that builds.
                world.Device.TouchDown(0, TouchedWorld.ToScreen(Ground.X, Ground.Z));
                world.Device.TouchDown(1, TouchedWorld.ToScreen(Ground.X + 20, Ground.Z));
                world.Step(2);
                world.Device.TouchUp(0, TouchedWorld.ToScreen(Ground.X, Ground.Z));
                world.Device.TouchUp(1, TouchedWorld.ToScreen(Ground.X + 20, Ground.Z));
                world.Step(3);
                break;
        }
        Assert.Equal(goesOn, world.Placement.IsActive);
        Assert.Equal(500, Coins(world), 5);
        // A placement that goes on has reported nothing, and one that ended has reported Invalid
        // once. With Another, the report belongs to the first shed although a placement is active.
        Assert.Equal(goesOn && end != Ends.Another ? [] : [BuildResult.Invalid], _results);
        Assert.Empty(world.Squad.Squad.Tasks);
        Assert.All(world.Ground.Cells.ToArray(), cell => Assert.True(cell.IsEmpty));
    }

    [Fact]
    public void A_finger_moves_the_preview_and_a_tap_places_the_building()
    {
        using var world = new TouchedWorld();
        // The mouse was left at another place.
        world.MoveTo(-5, 5);
        Begin(world);
        world.Placement.SetLocation(world.Middle + Ground);
        world.Device.TouchDown(0, new(700, 300));
        world.Step(2);
        for (var i = 1; i <= 4; i++)
        {
            world.Device.TouchMove(0, new(700 + 3 * i, 300));
            world.Step();
        }
        // Lifting the finger after 12 pixels of travel ends a drag and is not a tap, so nothing is
        // built.
        world.Device.TouchUp(0, new(712, 300));
        world.Step(3);
        Assert.Empty(_results);
        Assert.InRange(world.Placement.Location.X - world.Middle.X - Ground.X, 3, 5);

        // A tap beside the preview moves it there, wherever that is.
        world.Tap(0, 0);
        Assert.False(world.Placement.IsPlacementValid);
        world.Tap(Ground.X - 3, Ground.Z);
        Assert.InRange(world.Placement.Location.X - world.Middle.X - Ground.X, -4, -2);
        Assert.Empty(_results);
        Assert.Equal(500, Coins(world), 5);
        // The preview was sent to -3. A tap at -2 is still on the shed, whose half side is 1, and
        // so it builds instead of moving the preview.
        world.Tap(Ground.X - 2, Ground.Z);
        Assert.True(Assert.Single(_results).IsSuccess);
    }

    [Fact]
    public void A_building_that_is_moved_to_an_invalid_place_comes_back()
    {
        using var world = new TouchedWorld();
        Begin(world);
        world.Click(MouseButton.Left, Ground.X, Ground.Z);
        var shed = _results[0].Instance!;
        var place = shed.Position;
        // The standing building itself is taken up and then moved by its transform, not by
        // SetLocation, so PerformPlacement has to judge the place where it finds the building.
        world.Placement.BeginPlacementDirect(shed);
        shed.Transform.Position += new Vector3(60, 0, 0);
        world.Placement.PerformPlacement();
        Assert.Equal((place, world.Ground), (shed.Position, shed.Container));
        world.Placement.BeginPlacementDirect(shed);
        shed.Transform.Position += new Vector3(3, 0, 0);
        Assert.True(world.Placement.PerformPlacement().IsSuccess);
        Assert.Same(world.Ground, shed.Container);
        Assert.InRange(shed.Position.X - place.X, 2, 4);
    }

    /// <summary>The offered place leaves room for others: 12 by 12 take nine of 4 by 4.</summary>
    [Fact]
    public void The_offered_places_fill_the_whole_ground()
    {
        using var world = new TouchedWorld();
        for (var i = 0; i < 9; i++)
        {
            // No location is set, so the one offered by BeginPlacement is used. An offer that
            // wasted a strip of ground would make a later round fail, and at a price of 1 the
            // coins cannot be the cause.
            Begin(world, price: 1, size: 4);
            Assert.True(world.Placement.PerformPlacement().IsSuccess);
        }
        Begin(world, price: 1, size: 4);
        Assert.False(world.Placement.IsPlacementValid);
    }

    /// <summary>The preview stays on the ground that the player looks at, so that he never pays for a building elsewhere.</summary>
    [Fact]
    public void On_full_ground_the_preview_stays_in_sight_and_costs_nothing()
    {
        using var world = new TouchedWorld();
        var segment = world.Ground.SceneObject.Transform.Parent!.SceneObject;
        var far = new SceneObject("Far ground", segment);
        far.Transform.Position = world.Ground.Transform.Position + new Vector3(-60, 0, 0);
        far.Add(new BaseBuildArea { BaseSegment = world.Ground.BaseSegment, Nodes = world.Ground.Nodes });
        world.Step(2);
        // Without this check the test could pass merely because the far ground was not taken into
        // account.
        Assert.Equal(2, world.Placement.BuildAreas.Count);
        // A building of 12 by 12 fills the near ground, which leaves room only on the far one, 60
        // units away.
        Begin(world, size: 12);
        world.Placement.PerformPlacement();
        Assert.Same(world.Ground, Assert.Single(_results).Instance!.Container);

        Begin(world);
        Assert.False(world.Placement.IsPlacementValid);
        Expect.Less(Vector3.Distance(world.Ground.Transform.Position, world.Placement.Location), 1);
        Assert.False(world.Placement.PerformPlacement().IsSuccess);
        // The big building was paid for, and the refused shed was not.
        Assert.Equal(500 - Price, Coins(world), 5);
    }

    private static double Coins(TouchedWorld world) => world.Squad.Game.Coins.Amount;

    private void Begin(TouchedWorld world, double price = Price, int size = 2)
    {
        var shed = new SceneObject("Shed").Add<EBuilding>();
        shed.Type = new BuildingType { Name = "Shed", Size = new(size, size), Cost = new ResourceSet(world.Squad.Game.Coins.Currency, price) };
        world.Placement.BeginPlacement(shed, _results.Add);
    }
}
