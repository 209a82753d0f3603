/*
 * Stands the tents, sandbags, barrels and a crate of a small camp beside a base, at fixed offsets
 * from the centre of its pad, so the camp moves along when the pad does.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Places;

internal sealed partial class StarterPlaces
{
    /// <summary>
    /// These meshes are built once per instance and shared by whatever stands them,
    /// BuildBackCountry included, so a changed model shows there too.
    /// </summary>
    private readonly Mesh _crate = Leftovers.Crate();
    private readonly Mesh _barrel = Leftovers.Barrel(Palette.BaseMetal);
    private readonly Mesh _fuel = Leftovers.Barrel(Palette.Danger * 0.8f);
    private readonly Mesh _sandbags = Leftovers.Sandbags();

    /// <summary>Builds the camp of the people who held the first base for a while.</summary>
    private void BuildCamp(LandPlan.Pad pad)
    {
        var tent = Leftovers.Tent();
        Stand(tent, pad.Place + new Vector2(-15.6f, -6.2f), 155);
        Stand(tent, pad.Place + new Vector2(-16.4f, 0.4f), 140);
        Stand(_sandbags, pad.Place + new Vector2(-10.2f, -15.2f), 190);
        Stand(_sandbags, pad.Place + new Vector2(4.8f, -15.2f), 170);
        Stand(_fuel, pad.Place + new Vector2(-12.9f, -9.2f), 0);
        Stand(_fuel, pad.Place + new Vector2(-12.1f, -9.7f), 0);
        Stand(_barrel, pad.Place + new Vector2(-14.4f, 3.4f), 0);
        Stand(_crate, pad.Place + new Vector2(-15.4f, 4.6f), 24);
    }
}
