using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

// The places where people lived: a few houses between the road and the sea, a farm in the east, and the landing.
internal sealed partial class StarterPlaces
{
    private void BuildVillage()
    {
        Mesh[] houses = [Ruins.House(0), Ruins.House(1), Ruins.House(2), Ruins.House(3), Ruins.House(4)];
        foreach (var (x, z, yaw) in ((float, float, float)[])[(72, 184, 195), (86, 189, 12), (97, 197, 20), (61, 194, 280), (80, 203, 100), (338, 166, 190),
            (353, 170, 85)])
            ClaimWall(houses[_yards.Count % houses.Length], new(x, z), yaw, 6.5f);
        Claim(Ruins.WaterTower(), new(101.6f, 211.8f), 20, 4);
        Claim(Ruins.WaterTower(), new(345, 180), 50, 4);
        Claim(Machines.Wreck(35, Palette.Grass), new(78, 194), 50, 3);

        Mesh[] fences = [Leftovers.Fence(isBroken: false), Leftovers.Fence(isBroken: true)];
        Fence(new(66, 187), new(58, 200));
        Fence(new(91, 193), new(75, 212));
        Fence(new(330, 172), new(334, 190));
        Fence(new(334, 190), new(362, 187));

        void Fence(Vector2 from, Vector2 to)
        {
            const float piece = 3;
            var along = (to - from).Unit();
            for (var at = from; Vector2.Dot(to - at, along) > piece; at += along * piece)
                if (_random.NextSingle() is > 0.15f and var luck)
                    Stand(fences[luck > 0.75f ? 1 : 0], at, YawOf(along) - 90);
        }
    }

    private void BuildShore()
    {
        var jetty = Claim(Ruins.Jetty(), new(137, 241), 4, 3, isLow: true);
        jetty.Transform.LocalPosition = jetty.Transform.LocalPosition with { Y = WaterLine + 0.4f };
        var planks = Put(jetty, Ruins.NewPlanks(), default, 0);
        planks.Active = false;
        jetty.Add(new JettyCare { Planks = planks });
        var boat = Ruins.Rowboat();
        Claim(boat, new(143, 240), 130, 2, isLow: true).Transform.LocalRotation = Turn.Euler(0, 130, 12);
        Claim(boat, new(118, 242), 40, 2, isLow: true).Transform.LocalRotation = Turn.Euler(0, 40, -10);

        GrowDunes();

        // The ship lies aground, with its bow in the sand.
        var ship = Put(_root, Ruins.Ship(), new(188, WaterLine - 1.5f, 260), 0);
        ship.Transform.LocalRotation = Turn.Euler(-7, 208, 17);
    }

    /// <summary>
    /// Plants the dunes, which a player who has just landed sees beyond the sand. Their places are fixed, because
    /// random ones would move all woods that are planted after them.
    /// </summary>
    private void GrowDunes()
    {
        foreach (var (x, z, size, kind) in ((float, float, float, Mesh)[])
        [
            (126, 230, 1.2f, _heath[0]), (128.5f, 228.5f, 0.8f, _heath[1]), (131, 224, 1.5f, _bushes[0]), (133.5f, 223, 0.9f, _heath[0]),
            (129, 219, 1.1f, _stone),
            (136, 219.5f, 1, _heath[1]), (138, 216, 1.4f, _bushes[1]), (154, 229, 1.3f, _heath[1]), (157, 227, 0.9f, _stone), (152.5f, 224, 1.5f, _bushes[0]),
            (155, 222.5f, 1, _heath[0]), (160, 223, 1.6f, _bushes[1]), (163, 230, 1, _heath[1]),
        ])
            Grow(kind, new(x, z), x * 37 % 360, size);
    }

    /// <summary>Adds gulls over the shore, and crows over the ruins.</summary>
    private void LetBirdsFly()
    {
        Circle(Animals.Bird(Color.Hex(0xE4E6E2)), [new(141, 11, 250), new(182, 14, 256), new(66, 12, 254)]);
        Circle(Animals.Bird(Palette.BaseMetal * 0.5f), [new(300, 18, 104), new(96, 14, 200), new(206, 17, 90)]);
    }

    /// <summary>Adds a few birds around each of the places.</summary>
    private void Circle(Mesh bird, ReadOnlySpan<Vector3> places)
    {
        foreach (var place in places)
            for (var i = 0; i < 3; i++)
            {
                var middle = new SceneObject("Flight", Birds);
                middle.Transform.LocalPosition = place + new Vector3(Spread(8), Spread(3), Spread(8));
                middle.Transform.LocalRotation = Turn.Euler(0, _random.NextSingle() * 360, 0);
                middle.Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 20 + Spread(8) });
                var body = Put(middle, bird, new(0, 0, 7 + i * 2), 0);
                body.Transform.LocalRotation = Turn.Euler(0, 90, -18);
                body.Get<MeshRenderer>()!.Materials = Surfaces.OfFigure(bird);
            }
    }
}
