/*
 * Builds the table of layers that a land is painted with, one for each kind of ground, with its
 * blending numbers and plants. LandEdits picks layers from it by kind number, and GroundPictures
 * numbers its pictures the same way, so the rows must keep the order of the GroundKind constants.
 * The pictures are handed over as methods, so building the table paints none.
 */
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>The settings with which the kinds of ground are laid over each other and blended.</summary>
public static class GroundLayers
{
    public static HTerrainBakedLayers Make()
    {
        // One set serves the whole table: Grass and Meadow hold the same Flowers object, so a
        // change to it reaches both.
        var plants = new GroundPlants();
        return new()
        {
            Name = "Ground",
            AlbedoHeightArrayResource = GroundPictures.MakeColors,
            NormalsArrayResource = GroundPictures.MakeNormals,
            TerrainLayers =
            [
                Layer(GroundKind.Base, 0.1f, 0.3f, HTerrainLayer.AlignmentModes.NoRotation),
                Layer(GroundKind.Grass, 0.07f, 0.5f, decorations: [plants.Grass, plants.Flowers]),
                Layer(GroundKind.Dirt, 0.1f, 0.45f, decorations: [plants.Pebbles]),
                Layer(GroundKind.Sand, 0.08f, 0.5f),
                Layer(GroundKind.Rock, 0.1f, 0.3f, smoothness: 0.1f),
                Layer(GroundKind.Road, 0.1f, 0.3f, HTerrainLayer.AlignmentModes.NoRotation, 0.15f),
                Layer(GroundKind.SeaBed, 0.08f, 0.5f),
                Layer(GroundKind.Meadow, 0.08f, 0.6f, decorations: [plants.Straw, plants.Flowers]),
                Layer(GroundKind.Heath, 0.08f, 0.6f, decorations: [plants.Straw]),
                Layer(GroundKind.Woodland, 0.1f, 0.6f, decorations: [plants.Pebbles]),
            ],
        };
    }

    /// <summary>
    /// The kind gives only the name and flags; the layer's index comes from where the call stands
    /// in the list.
    /// </summary>
    private static HTerrainLayer Layer(
        int kind,
        float scale,
        float fringe,
        HTerrainLayer.AlignmentModes alignment = HTerrainLayer.AlignmentModes.Clustered,
        float smoothness = 0,
        TerrainDecoration[]? decorations = null) =>
        new()
        {
            Name = GroundKind.NameOf(kind), Flags = GroundKind.TypeOf(kind), Scale = scale, Fringe = fringe, Alignment = alignment,
            UniformSmoothness = smoothness, Decorations = decorations ?? []
        };
}
