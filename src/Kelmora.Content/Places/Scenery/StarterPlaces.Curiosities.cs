/*
 * Places small scenes at fixed spots in the meadows: beds, a football pitch, caravans, a big
 * wheel, a well, a cart and beehives. Variety comes from arithmetic on the loop index or the yaw,
 * so the code here draws nothing from _random itself.
 */
using Kelmora.Content.Models;

namespace Kelmora.Content.Places;

// Small scenes in the meadows, for players who leave the road.
internal sealed partial class StarterPlaces
{
    private void BuildCuriosities()
    {
        // Beds in the open. One is missing.
        Color[] blankets = [Color.Hex(0xA896B4), Color.Hex(0xC99D96), Paint.Teal, Color.Hex(0xD6CEBF)];
        // Two rows of five: i % 5 is the column and the integer division i / 5 the row, so the
        // missing bed 6 would stand at (26.3, 122.1).
        for (var i = 0; i < 10; i++)
            if (i != 6)
                Claim(Curiosities.Bed(blankets[i % 4], 110 + i % 4), new(23 + i % 5 * 3.3f, 117.5f + i / 5 * 4.6f), i * 13 % 9 - 4, 1.6f);

        // A football pitch.
        var goal = Curiosities.Goal();
        Claim(goal, new(40, 201), 0, 3);
        Claim(goal, new(39, 175), 180, 3);
        // Centred between the goals, which stand 13 away on either side.
        _yards.Add((new(40, 188), 11));

        var caravans =
            new (float X, float Z, float Yaw, Color Paint)[] { (228, 190, 20, Paint.Red), (235, 193.5f, -35, Paint.Teal), (226.5f, 197, 75, Paint.Gold) };
        foreach (var (x, z, yaw, paint) in caravans)
            ClaimWall(Curiosities.Caravan(paint, 120 + (int)yaw % 2), new(x, z), yaw, 3.4f);
        _yards.Add((new(230.5f, 194), 5));

        // The big wheel of a fair.
        var frame = Claim(Curiosities.BigWheelFrame(), new(348, 66), 14, 7);
        // The wheel hangs on a node of its own, 8.1 above the origin of the frame.
        var axis = new SceneObject("Axis", frame);
        axis.Transform.LocalPosition = new(0, 8.1f, 0);
        Put(axis, Curiosities.BigWheel(), default, 0).Add(BigWheel);
        var stand = Leftovers.Tent();
        Claim(stand, new(338, 62), 160, 2);
        Claim(stand, new(340, 74), 130, 2);

        Claim(Curiosities.Well(), new(106, 200), 20, 2);
        Claim(Curiosities.Cart(), new(94, 149.5f), 70, 2.5f);
        for (var i = 0; i < 6; i++)
            Claim(Curiosities.Beehive(blankets[i % 4], 130 + i % 4), new(98.5f + i % 2 * 1.2f, 126 + i * 2.3f), 80 + i * 7, 1);
    }
}
