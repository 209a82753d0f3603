using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Lands;

/// <summary>The clouds over the land. Only their shadows are visible.</summary>
public static class Clouds
{
    private const int Size = 256;

    /// <summary>The share of the sunlight that is left below the thickest cloud.</summary>
    private const float Thickest = 0.68f;

    /// <summary>Where the clouds begin, so that the first base lies in the sun for the first minutes.</summary>
    private static readonly Vector2 Start = new(0.3f, 0.8f);

    /// <summary>
    /// Makes the texture with the share of sunlight at each place, in red. It repeats without a seam.
    /// </summary>
    public static Texture MakeCover()
    {
        var cover = new Texture(Size, Size, TextureFormat.R8, mipmaps: true, "Cloud cover") { Wrap = TextureWrap.Repeat };
        var pixels = cover.Edit<byte>();
        Billows large = new(4, 1), middle = new(9, 2), small = new(19, 3);
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
            {
                var place = Start + new Vector2(x, y) / Size;
                var thickness = large.At(place) * 0.6f + middle.At(place) * 0.28f + small.At(place) * 0.12f;
                var cloud = Scalar.SmoothStep(0, 1, (thickness - 0.57f) / 0.13f);
                pixels[y * Size + x] = (byte)(255 * float.Lerp(1, Thickest, cloud));
            }
        return cover;
    }

    /// <summary>Smooth lumps from 0 to 1, a whole number of them along each side.</summary>
    private readonly struct Billows
    {
        private readonly int _count;
        private readonly float[] _lumps;

        public Billows(int count, int seed)
        {
            var random = new Random(seed);
            _count = count;
            _lumps = new float[count * count];
            foreach (ref var lump in _lumps.AsSpan())
                lump = random.NextSingle();
        }

        public float At(Vector2 place)
        {
            var (column, row) = ((int)(place.X * _count), (int)(place.Y * _count));
            var (x, y) = (place.X * _count - column, place.Y * _count - row);
            (x, y) = (x * x * (3 - 2 * x), y * y * (3 - 2 * y));
            return float.Lerp(
                float.Lerp(Lump(column, row), Lump(column + 1, row), x), float.Lerp(Lump(column, row + 1), Lump(column + 1, row + 1), x), y);
        }

        private float Lump(int column, int row) => _lumps[row % _count * _count + column % _count];
    }
}
