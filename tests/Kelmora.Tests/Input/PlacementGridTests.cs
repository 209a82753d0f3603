/*
 * Checks how the player is shown where there is room: by colours in the texture of the placement
 * grid, and by the wording of a refusal. The first test puts up one shed, begins a second beside
 * it, and works out for each pixel which colour and opacity the ground under its cell calls for.
 * Begin brings a shed to an offset from the middle of the ground, while GetMiddle and Beyond turn
 * a pixel into a place and a place into a count of cells.
 */
using Kelmora.Bases;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

public class PlacementGridTests
{
    // Half the width of the free ground, measured from its middle.
    private const float HalfGround = 6.3f;

    /// <summary>
    /// Unequal sides make a quarter turn visible: odd orientations cover 4 by 2 instead of 2 by 4.
    /// </summary>
    private static readonly Vector2 Size = new(2, 4);

    /// <summary>A cell of the grid shows whether that place in the world is free.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Each_cell_shows_the_state_of_the_ground_under_it(int orientation)
    {
        using var world = new TouchedWorld();
        var placement = world.Placement;
        var mesh = GroundMarks.Grid(PlacementManager.GridSize);
        var display = new SceneObject("Grid", world.World.SceneObject).Add(new MeshRenderer { Materials = [new Material("PlacementGrid")] });
        placement.GridDisplay = display;
        Begin(placement, 0, new(-3, 0, 1));
        var standing = placement.PerformPlacement().Instance!;
        Begin(placement, orientation, new(2, 0, -2));
        world.Step(5);

        var pixels = display.Materials[0]!.MainTexture!.Pixels<Color32>();
        for (var i = 0; i < pixels.Length; i++)
        {
            var cell = GetMiddle(mesh, i);
            var place = display.Transform.PointToWorld(cell);
            var beyond = Beyond(place, placement.Location, orientation);
            var ground = place - world.Middle - TouchedWorld.GroundPlace;
            // The first match wins: the shed being placed comes before ground past the edge, and
            // that before the standing shed, which was put up with orientation 0.
            var expected = beyond == 0 ? placement.ValidColor
                : MathF.Max(MathF.Abs(ground.X), MathF.Abs(ground.Z)) > HalfGround ? placement.InvalidColor
                : Beyond(place, standing.Position, 0) == 0 ? placement.OccupiedColor : placement.VacantColor;
            // Cells up to 3 away are opaque, those 4 away have an alpha of 64, and farther ones
            // are invisible.
            Assert.Equal(expected with { A = (byte)(beyond < 4 ? 255 : beyond == 4 ? 64 : 0) }, pixels[i]);
        }

        placement.CancelPlacement();
        world.Step(5);
        Assert.False(display.SceneObject.Active);
    }

    [Fact]
    public void A_refusal_tells_whether_there_is_room_elsewhere()
    {
        using var world = new TouchedWorld();
        var placement = world.Placement;
        var hall = new SceneObject("Hall").Add<EBuilding>();
        hall.Type = new BuildingType { Name = "Hall", Size = new(7, 7) };
        var middle = Kelmora.Tests.Units.SquadWorld.Middle + TouchedWorld.GroundPlace;
        placement.BeginPlacement(hall, null);
        placement.SetLocation(middle + new Vector3(100, 0, 0));
        Assert.Equal((false, "Not here."), (placement.IsPlacementValid, placement.Refusal[..9]));
        placement.SetLocation(middle);
        Assert.True(placement.PerformPlacement().IsSuccess);
        // A hall of 7 in the middle leaves 6.3 - 3.5 = 2.8 on each side, too little for a second
        // one.
        placement.BeginPlacement(hall, null);
        placement.SetLocation(middle);
        Assert.Equal((false, "No room "), (placement.IsPlacementValid, placement.Refusal[..8]));
    }

    private static void Begin(PlacementManager placement, int orientation, Vector3 from)
    {
        var shed = new SceneObject("Shed").Add<EBuilding>();
        shed.Type = new BuildingType { Name = "Shed", Size = Size };
        placement.BeginPlacement(shed, null);
        placement.SetLocation(Kelmora.Tests.Units.SquadWorld.Middle + TouchedWorld.GroundPlace + from, orientation);
        Assert.True(placement.IsPlacementValid);
    }

    /// <summary>The number of cells between a place and a building.</summary>
    private static int Beyond(Vector3 place, Vector3 building, int orientation)
    {
        var half = ((orientation & 1) == 0 ? Size : new(Size.Y, Size.X)) / 2;
        return Along(place.X - building.X, half.X) + Along(place.Z - building.Z, half.Y);

        // Half a cell is added because the places are middles of cells: with a half side of 1, a
        // middle at 0.5 gives 0 and one at 2.5 gives 2.
        static int Along(float way, float half) => (int)MathF.Round(MathF.Max(0, MathF.Abs(way) - half + 0.5f));
    }

    /// <summary>The middle of the part of the grid that shows this pixel of its texture.</summary>
    private static Vector3 GetMiddle(Mesh mesh, int pixel)
    {
        const int corners = PlacementManager.GridSize + 1;
        // A row has one more corner than it has cells, so pixel GridSize, the first of the second
        // row, starts at corner GridSize + 1. The opposite corner lies one row and one column on.
        var first = pixel % PlacementManager.GridSize + pixel / PlacementManager.GridSize * corners;
        return (mesh.Positions[first] + mesh.Positions[first + corners + 1]) / 2;
    }
}
