/*
 * Furnishes the bases that nobody holds any more. The camp is placed with Stand, so each thing
 * finds its own height on the land around the pad. The dead base stands only its platform on the
 * land and puts the rest on it as children, so the whole base turns with one yaw.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

internal sealed partial class StarterPlaces
{
    /// <summary>
    /// The height of the platform's deck above its origin, from which the things on it are
    /// measured.
    /// </summary>
    private const float Floor = 0.28f;

    private readonly Mesh _crate = Leftovers.Crate();
    private readonly Mesh _barrel = Leftovers.Barrel(Palette.BaseMetal);
    private readonly Mesh _fuel = Leftovers.Barrel(Palette.Danger * 0.8f);
    private readonly Mesh _sandbags = Leftovers.Sandbags();

    /// <summary>Where people slept who kept the first base for a while.</summary>
    private void BuildCamp(LandPlan.Pad pad)
    {
        var tent = Leftovers.Tent();
        Stand(tent, pad.Place + new Vector2(-15.6f, -6.2f), 70);
        Stand(tent, pad.Place + new Vector2(-16.4f, 0.4f), 95);
        Stand(_sandbags, pad.Place + new Vector2(-4.6f, -15.2f), 190);
        Stand(_sandbags, pad.Place + new Vector2(4.8f, -15.2f), 170);
        Stand(_fuel, pad.Place + new Vector2(-14.2f, -9.4f), 0);
        Stand(_fuel, pad.Place + new Vector2(-13.4f, -9.9f), 0);
        Stand(_barrel, pad.Place + new Vector2(-14.4f, 3.4f), 0);
        Stand(_crate, pad.Place + new Vector2(-15.4f, 4.6f), 24);
    }

    /// <summary>Dark and overgrown, with its turret fallen. Its ramp leads to the road.</summary>
    private void BuildDeadBase(LandPlan.Pad pad, float yaw)
    {
        var floor = Stand(Machines.Platform(8, isHeld: false), pad.Place, yaw);
        Put(floor, Machines.Bunker(isHeld: false), new(-2, Floor, 2.4f), 200);
        Put(floor, Machines.TurretFoot(), new(3.6f, Floor, -2.4f), 0);
        // Put can only turn a thing about the vertical, so the tilt of the fallen head is set
        // afterwards and replaces that yaw. The barrel below is laid on its side in the same way.
        Put(floor, Machines.TurretHead(isHeld: false), new(1.5f, Floor + 0.2f, -4), 75).Transform.LocalRotation = Turn.Euler(18, 215, 24);
        Put(floor, _crate, new(3.2f, Floor, 3.4f), 20);
        Put(floor, _barrel, new(4.2f, Floor, 1.6f), 0);
        Put(floor, _barrel, new(-4.2f, Floor + 0.36f, -1.8f), 0).Transform.LocalRotation = Turn.Euler(90, 40, 0);
        Put(floor, _sandbags, new(-3.4f, -0.1f, -9.4f), 200);

        // What grows comes in over the edge.
        Mesh[] growth = [Plants.Bush(5), Plants.Bush(6)];
        // Steps of 47 degrees lead more than once around the platform, so the bushes don't line
        // up. Each is 5.4 to 7.8 from the middle.
        for (var i = 0; i < 11; i++)
            Put(floor, growth[i % 2], Turn.Euler(0, i * 47 + 200, 0).Rotate(new(0, Floor - 0.1f, 6.6f + Spread(2.4f))), i * 80)
                .Transform.LocalScale = new Vector3(0.7f + _random.NextSingle() * 0.5f);
    }
}
