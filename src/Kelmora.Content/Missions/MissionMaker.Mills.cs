/*
 * Builds a mill with two sets of sails, one braked and one turning, and lets the use of its brake
 * swap them, while tower and colliders stay as they are.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Missions;

// Mills whose brakes have to be loosened.
internal sealed partial class MissionMaker
{
    private const float SailSpeed = 40;

    /// <summary>Adds a mill that stands dark and still until its brake was loosened.</summary>
    public MissionMaker Mill(string brake, float x, float z, float yaw)
    {
        var mill = Mark($"Mill of {brake}", x, z);
        mill.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        var tower = mill.Part("Tower", Windmill.Tower());
        tower.Layer = Layers.World;
        tower.Add(new CapsuleCollider { Centre = new(0, 2.5f, 0), Radius = 1.7f, Height = 5 });
        // The sides of 3.4 are twice the capsule's radius of 1.7; change both together.
        tower.Add(new NavObstacle { Centre = new(0, 1, 0), Size = new(3.4f, 2, 3.4f), StopsZombies = true });
        // Both sets of sails have a roll of 20, so the swap shows no jump. The brake has to be
        // registered before this lookup.
        mill.Part("Braked", Windmill.Sails(), Windmill.Axle, roll: 20).Add(new ActivatableDepenendents { Activatables = [Used(brake)] });
        var turning = mill.Joint("Turning", default);
        turning.Part("Window", Windmill.LitWindow());
        turning.Part("Sails", Windmill.Sails(), Windmill.Axle, roll: 20).Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Z, Speed = SailSpeed });
        return Brings(brake, turning);
    }
}
