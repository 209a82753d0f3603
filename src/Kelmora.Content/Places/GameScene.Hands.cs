/*
 * Builds what the player uses to select units, place buildings and give orders: the managers, the
 * ground marks, the selection rings, the grid and the paths. BuildHands expects the world to exist
 * and takes world.Effects as it finds it, so the effects have to be built earlier. BuildMissions
 * later takes the attack mark from world.InstancedReticle, so it has to come after this.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

// The components for selecting, placing and ordering.
internal static partial class GameScene
{
    private static void BuildHands(Play play)
    {
        var world = play.World!;
        // Layers.World is the number of a layer, and WorldLayer is a mask, so the number is turned
        // into a single bit. Number 3, for example, would give 8.
        world.WorldLayer = 1 << Layers.World;
        world.Selection = AddSystem<SelectionManager>(world, "Selection");
        play.PlacementManager = play.SceneObject.Add(new PlacementManager { ConstructionTemplate = Buildings.Site, GridDisplay = BuildGrid(world) });

        world.InstancedReticle = new SceneObject("Ground marks", world.SceneObject).Add(new InstancedReticle
        {
            DefaultReticleMesh = GroundMarks.Ring(),
            MoveMarkerTemplate = GroundMarks.Move(),
            InteractMarkerTemplate = GroundMarks.Interact(),
            AttackMarkerTemplate = GroundMarks.Attack(),
        });
        var ring = new Material("SelectionRing");
        ring.SetColor("_Color", Color.Lerp(Palette.Squad, Color.White, 0.4f));
        new SceneObject("Selection rings", world.SceneObject).Add(new SelectionMesh { Play = play, Material = ring, Filled = true });
        if (world.Effects is { } effects)
            effects.PathDisplay = BuildPaths(world, effects);
    }

    /// <summary>Builds the grid around a thing that is being placed.</summary>
    private static MeshRenderer BuildGrid(World world)
    {
        // The grid starts switched off. Its mesh takes its size from PlacementManager.GridSize, so
        // the two can't drift apart.
        var grid = new SceneObject("Placement grid", world.SceneObject) { Active = false };
        grid.Add(new MeshFilter { Mesh = GroundMarks.Grid(PlacementManager.GridSize) });
        return grid.Add(new MeshRenderer { Materials = [new Material("PlacementGrid")], CastShadows = false });
    }

    private static PathDisplay BuildPaths(World world, Effects effects)
    {
        var paths = new SceneObject("Paths", world.SceneObject);
        var ribbon = new Material("PathRibbon");
        ribbon.SetColor("_Color", Color.Lerp(Palette.Squad, Color.White, 0.3f));
        // The filter has no mesh yet. PathDisplay gets it by reference, and the renderer beside it
        // draws with the ribbon material.
        var filter = paths.Add<MeshFilter>();
        paths.Add(new MeshRenderer { Materials = [ribbon], CastShadows = false });
        return paths.Add(new PathDisplay { MeshFilter = filter, Splats = effects.SplatsMesh, SplatSprite = Marks.Steps });
    }
}
