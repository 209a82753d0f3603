using System.Threading.Tasks;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Lands;

/// <summary>
/// The pictures of the ground, one for each kind: flat shards in a few shades, so that a field seen up close is cut from
/// the same stuff as everything that stands on it. They repeat without a seam.
/// </summary>
public static class GroundPictures
{
    private const int Size = 512;

    private static readonly Surface[] Surfaces =
    [
        new(Color.Lerp(Palette.Dirt, Palette.Rock, 0.5f) * 1.02f, Color.Lerp(Palette.Dirt, Palette.Rock, 0.6f) * 1.12f, 13, 0.02f),
        new(Color.Lerp(Palette.Grass, Palette.Scrub, 0.45f), Color.Lerp(Palette.Grass, Palette.Scrub, 0.15f), 15, 0.10f),
        new(Color.Lerp(Palette.Dirt, Palette.Rock, 0.35f) * 0.92f, Color.Lerp(Palette.Dirt, Palette.Rock, 0.25f) * 1.05f, 13, 0.10f),
        new(Palette.Sand * 0.94f, Palette.Sand * 0.99f, 10, 0.05f),
        new(Palette.Rock * 0.90f, Palette.Rock * 1.06f, 9, 0.16f),
        new(Palette.Road * 0.98f, Palette.Road * 1.06f, 9, 0.02f),
        new(Palette.Sand * 0.80f, Palette.Sand * 0.88f, 9, 0.06f),
        new(Color.Lerp(Palette.Straw, Palette.Grass, 0.55f), Color.Lerp(Palette.Straw, Palette.Grass, 0.2f), 15, 0.10f),
        new(Color.Lerp(Palette.Heather, Palette.Grass, 0.5f), Color.Lerp(Palette.Heather, Palette.Straw, 0.55f) * 1.06f, 17, 0.12f),
        new(Color.Lerp(Palette.Litter, Palette.Scrub, 0.62f), Color.Lerp(Palette.Litter, Palette.Scrub, 0.3f) * 1.06f, 17, 0.08f),
    ];

    /// <summary>Colours, with the height of each shard in alpha.</summary>
    public static TextureArray MakeColors() => Make("Ground colours", (surface, shard) =>
        Color.Lerp(surface.Dark, surface.Light, shard.Height).WithAlpha(shard.Height));

    /// <summary>The tilt of each shard in red and green, from the middle.</summary>
    public static TextureArray MakeNormals() => Make("Ground normals", (surface, shard) =>
        new Color(0.5f + shard.Tilt.X * surface.Relief, 0.5f + shard.Tilt.Y * surface.Relief, 1));

    private static TextureArray Make(string name, Func<Surface, Shard, Color> paint)
    {
        var pictures = new TextureArray(Size, Size, Surfaces.Length, name: name) { Wrap = TextureWrap.Repeat };
        Parallel.For(0, Surfaces.Length, kind =>
        {
            var surface = Surfaces[kind];
            var shards = Break(surface.Shards, kind);
            var colors = Array.ConvertAll(shards, shard => (Color32)paint(surface, shard));
            var pixels = new Color32[Size * Size];
            for (var y = 0; y < Size; y++)
                for (var x = 0; x < Size; x++)
                    pixels[y * Size + x] = colors[FindShard(shards, surface.Shards, new Vector2(x + 0.5f, y + 0.5f) / Size * surface.Shards)];
            lock (pictures)
                pictures.SetPixels<Color32>(pixels, kind);
        });
        return pictures;
    }

    private static Shard[] Break(int count, int seed)
    {
        var random = new Random(seed);
        var shards = new Shard[count * count];
        for (var i = 0; i < shards.Length; i++)
            shards[i] = new Shard(
                new Vector2(random.NextSingle(), random.NextSingle()),
                new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1),
                random.NextSingle());
        return shards;
    }

    /// <summary>
    /// The index of the shard whose point is nearest to a place, even across the edge of the picture.
    /// </summary>
    private static int FindShard(Shard[] shards, int count, Vector2 place)
    {
        var (column, row) = ((int)place.X, (int)place.Y);
        var (best, nearest) = (0, float.MaxValue);
        for (var y = row - 1; y <= row + 1; y++)
            for (var x = column - 1; x <= column + 1; x++)
            {
                var index = (y + count) % count * count + (x + count) % count;
                var distance = Vector2.DistanceSquared(place, new Vector2(x, y) + shards[index].Place);
                if (distance < nearest)
                    (best, nearest) = (index, distance);
            }
        return best;
    }

    /// <param name="Shards">The number of shards along one side of the picture.</param>
    /// <param name="Relief">How much the shards are tilted.</param>
    private readonly record struct Surface(Color Dark, Color Light, int Shards, float Relief);

    private readonly record struct Shard(Vector2 Place, Vector2 Tilt, float Height);
}
