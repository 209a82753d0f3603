/*
 * Works out the twenty triangles of an icosahedron once, when the static field is set, for other
 * model code to read. The field is readonly, but its array is not: a write to an element would
 * change the solid for all its readers.
 */
namespace Kelmora.Content.Models;

internal static class Solids
{
    /// <summary>Twenty equal triangles around the origin, corners at distance 1.</summary>
    public static readonly (Vector3, Vector3, Vector3)[] Icosahedron = MakeIcosahedron();

    private static (Vector3, Vector3, Vector3)[] MakeIcosahedron()
    {
        var golden = (1 + MathF.Sqrt(5)) / 2;
        // These lie sqrt(1 + golden²), about 1.902, from the origin, so they must be normalized
        // below to reach distance 1.
        Vector3[] corners =
        [
            new(-1, golden, 0), new(1, golden, 0), new(-1, -golden, 0), new(1, -golden, 0),
            new(0, -1, golden), new(0, 1, golden), new(0, -1, -golden), new(0, 1, -golden),
            new(golden, 0, -1), new(golden, 0, 1), new(-golden, 0, -1), new(-golden, 0, 1),
        ];
        // Three indices into corners make a face, in an order that turns its normal outwards;
        // swapping two of them would turn it inwards.
        int[] faces =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        var solid = new (Vector3, Vector3, Vector3)[faces.Length / 3];
        for (var i = 0; i < solid.Length; i++)
            solid[i] = (Vector3.Normalize(corners[faces[i * 3]]), Vector3.Normalize(corners[faces[i * 3 + 1]]), Vector3.Normalize(corners[faces[i * 3 + 2]]));
        return solid;
    }
}
