using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

internal sealed partial class StarterPlaces
{
    private const float Floor = 0.28f;

    private readonly Mesh _crate = Leftovers.Crate();
    private readonly Mesh _barrel = Leftovers.Barrel(Palette.BaseMetal);
    private readonly Mesh _fuel = Leftovers.Barrel(Palette.Danger * 0.8f);
    private readonly Mesh _sandbags = Leftovers.Sandbags();

    private void BuildHeldBase(LandPlan.Pad pad)
    {
        // Its middle belongs to the beacon, the ring around it to buildings.
        var floor = Stand(Machines.Platform(12.4f, isHeld: true), pad.Place, 0);
        var (turretFoot, turretHead) = (Machines.TurretFoot(), Machines.TurretHead(isHeld: true));
        foreach (var (place, yaw) in ((Vector3, float)[])[(new(8.2f, Floor, -4.8f), 120), (new(-8.2f, Floor, -4.8f), 230)])
            Put(Put(floor, turretFoot, place, 0), turretHead, new(0, 1.5f, 0), yaw).Add<Turning>();
        for (var corner = 0; corner < 6; corner++)
        {
            var lamp = new SceneObject("Lamp", floor);
            lamp.Transform.LocalPosition = Turn.Euler(0, corner * 60 + 30, 0).Rotate(new(0, 2.2f, 11.8f));
            lamp.Add<Lamp>();
        }
        foreach (var (person, place, yaw) in ((SceneObject, Vector3, float)[])
            [(People.Scout(), new(3.2f, Floor, -8.2f), 170), (People.Soldier(), new(4.4f, Floor, -7.2f), 150), (People.Soldier(1), new(-3.6f, Floor, -8), 200)])
        {
            person.Transform.LocalPosition = place;
            person.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
            person.Transform.SetParent(floor.Transform);
        }

        Put(floor, _crate, new(8.9f, Floor, 2.4f), 12);
        Put(floor, _crate, new(9.3f, Floor, 3.6f), 35);
        Put(floor, _crate, new(9, Floor + 1, 2.9f), 24);
        Put(floor, _fuel, new(-9.4f, Floor, 2.6f), 0);
        Put(floor, _fuel, new(-9, Floor, 3.5f), 0);
        Put(floor, _barrel, new(-8.5f, Floor, 2.5f), 0);
        var tent = Leftovers.Tent();
        Stand(tent, pad.Place + new Vector2(-14.2f, -6.2f), 70);
        Stand(tent, pad.Place + new Vector2(-15.2f, 0.4f), 95);
        Stand(_sandbags, pad.Place + new Vector2(-4.6f, -14.4f), 190);
        Stand(_sandbags, pad.Place + new Vector2(4.8f, -14.4f), 170);
    }

    /// <summary>Dark and overgrown, with its turret fallen. Its ramp leads to the road.</summary>
    private void BuildDeadBase(LandPlan.Pad pad, float yaw)
    {
        var floor = Stand(Machines.Platform(8, isHeld: false), pad.Place, yaw);
        Put(floor, Machines.Bunker(isHeld: false), new(-2, Floor, 2.4f), 200);
        Put(floor, Machines.TurretFoot(), new(3.6f, Floor, -2.4f), 0);
        Put(floor, Machines.TurretHead(isHeld: false), new(1.5f, Floor + 0.2f, -4), 75).Transform.LocalRotation = Turn.Euler(18, 215, 24);
        Put(floor, _crate, new(3.2f, Floor, 3.4f), 20);
        Put(floor, _barrel, new(4.2f, Floor, 1.6f), 0);
        Put(floor, _barrel, new(-4.2f, Floor + 0.36f, -1.8f), 0).Transform.LocalRotation = Turn.Euler(90, 40, 0);
        Put(floor, _sandbags, new(-3.4f, -0.1f, -9.4f), 200);

        // What grows comes in over the edge.
        Mesh[] growth = [Plants.Bush(5), Plants.Bush(6)];
        for (var i = 0; i < 11; i++)
            Put(floor, growth[i % 2], Turn.Euler(0, i * 47 + 200, 0).Rotate(new(0, Floor - 0.1f, 6.6f + Spread(2.4f))), i * 80)
                .Transform.LocalScale = new Vector3(0.7f + _random.NextSingle() * 0.5f);
    }
}
