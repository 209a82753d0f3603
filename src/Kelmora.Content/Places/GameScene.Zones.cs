/*
 * Lays named round zones over the land, some with a tint for the light. BuildZones passes each
 * zone's centre, radius and optional tint to its local Add, which makes an object below the world
 * and approximates the circle by a polygon with a soft border. Tint uses its second colour for all
 * three ambient colours.
 */
using Kelmora.Content.Look;
using Kelmora.Mathematics;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

// Parts of the land that have a name and a light of their own.
internal static partial class GameScene
{
    private const int ZoneCorners = 16;

    /// <summary>
    /// The width of a zone's border. Half of it lies inside the radius and half outside, and a hero who crosses it is
    /// in the zone.
    /// </summary>
    private const float ZoneBorder = 6;

    private static void BuildZones(World world)
    {
        Add("The Landing", "Mind the step", new(140, 236), 16, Tint(new(1.08f, 0.96f, 0.82f), new(1.04f, 0.98f, 0.9f)));
        Add("Old Village", "Population: asleep", Village, 26, Tint(new(1.08f, 0.94f, 0.76f), new(1.05f, 0.96f, 0.84f)));
        // Null leaves this zone without a light of its own; it still has its name and subtitle.
        Add("The Long Road", "No stopping", new(200, 178), 22, null);
        Add("Windmill Moor", "Bring a hat", new(54, 46), 24, Tint(new(0.96f, 1, 1.04f), new(1.16f, 1.18f, 1.22f)));
        Add("The Orchard", "Help yourself", new(118, 132), 16, Tint(new(0.84f, 0.98f, 0.7f), new(0.86f, 1.02f, 0.82f)));
        Add("The Valley", "Falling rocks, mostly fallen", new(176, 92), 28, Tint(new(0.78f, 0.9f, 1.1f), new(0.84f, 0.94f, 1.12f), 25));
        Add("High Woods", "Shh", new(262, 68), 28, Tint(new(0.66f, 0.78f, 0.6f), new(0.74f, 0.9f, 0.8f)));
        // This zone reaches into High Woods: the centres are about 37 apart, while the radii add
        // up to 42. Look at both when moving either.
        Add("Lost Camp", "Back in five minutes", new(232, 46), 14, Tint(new(1.1f, 0.74f, 0.58f), new(1, 0.84f, 0.82f), 15));
        Add("East Farm", "Fresh eggs, 11 years ago", new(345, 174), 20, Tint(new(1.12f, 1.02f, 0.66f), new(1.04f, 1, 0.8f)));
        Add("Fog Bank", "You are here, probably", FogBank, 24, Tint(new(0.72f, 0.8f, 0.86f), new(1.4f, 1.44f, 1.5f)));

        void Add(string name, string subtitle, Vector2 place, float radius, LightSnapshot? light)
        {
            var area = new SceneObject(name, world.SceneObject);
            // The map's Y is the world's Z. The height stays 0, because the outline is flat.
            area.Transform.Position = new(place.X, 0, place.Y);
            var outline = new PolygonGradient2D.Node[ZoneCorners];
            for (var i = 0; i < ZoneCorners; i++)
            {
                // Sine comes first, so corner 0 points along positive Y and corner 4 along
                // positive X. Corner 16 would repeat corner 0, so the loop stops before it.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / ZoneCorners);
                // The corner lies on the inner edge, and the second vector leads across the
                // border. With radius 16, the border runs from 13 to 19 at the corners.
                outline[i] = new(new Vector2(sin, cos) * (radius - ZoneBorder / 2), new Vector2(sin, cos) * ZoneBorder);
            }
            area.Add(new ZoneRegion { Nodes = outline, Display = new() { Name = name, Subtitle = subtitle, Icon = Icons.Explore }, LightSnapshot = light });
        }
    }

    /// <summary>Makes a tint for the light of any hour.</summary>
    private static LightSnapshot Tint(Color sun, Color around, float angle = 0) => new()
    {
        IsTint = true,
        Capture = new()
        {
            SunColour = sun, ShadowIntensity = 1, AmbientSkyColour = around, AmbientColour = around, AmbientGroundColour = around,
            AngleModification = angle
        },
    };
}
