/*
 * Sorts the visible zombies into one list of matrices for each mesh, draws each list as an
 * instanced batch after the frame, and empties it so that the next frame starts afresh.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Shows where the horde is, as figures that stand still.</summary>
[StandIn, FrameOrder(100)]
public sealed class PlainHordeRenderer : Component
{
    public Mesh[] Meshes = [];
    public Material? Material;

    private readonly List<List<Matrix>> _places = [];

    protected override void OnAfterFrame()
    {
        if (GetAbove<World>()?.ZombieSystem is not { ZombieVisualsSystem: { } visuals } registry || Material is null)
            return;
        while (_places.Count < Meshes.Length)
            _places.Add([]);
        foreach (var index in visuals.VisibleZombies)
        {
            ref readonly var zombie = ref registry.Zombies[index];
            var lies = zombie.IsDead ? 80 : 0;
            // The remainder keeps a zombie on the same mesh from frame to frame: of 3 meshes,
            // index 7 gets mesh 1. The record's rotation is in radians and is turned into degrees
            // here.
            _places[index % Meshes.Length].Add(Matrix.Placed(zombie.Position, Turn.Euler(lies, zombie.Rotation * (180 / MathF.PI), 0), Vector3.One));
        }
        for (var i = 0; i < Meshes.Length; i++)
        {
            Draw.Instanced(Meshes[i], 0, Material, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_places[i]));
            _places[i].Clear();
        }
    }
}
