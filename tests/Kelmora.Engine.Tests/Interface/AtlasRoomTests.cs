/*
 * An AtlasRoom is filled with rectangles of mixed sizes until one no longer fits, while a grid of
 * taken pixels shows that none overlap.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class AtlasRoomTests
{
    /// <summary>The atlas holds letters, icons, and now and then a large glow. Growing while most of it is empty would hold up the picture.</summary>
    [Fact]
    public void Pictures_of_all_sizes_fill_the_room_before_it_is_full()
    {
        const int size = 2048;
        var room = new AtlasRoom(size, 5);
        var isTaken = new bool[size, size];
        // The fixed seed gives the same sizes on each run.
        var random = new Random(3);
        var area = 0;
        for (var i = 0; ; i++)
        {
            // Of 40 pictures one is large, four are medium and 35 small. Multiples of 40 are also
            // multiples of 8, so the large case must come first.
            var (width, height) = (i % 40, i % 8) switch
            {
                (0, _) => (random.Next(200, 512), random.Next(200, 512)),
                (_, 0) => (random.Next(40, 130), random.Next(40, 130)),
                _ => (random.Next(6, 40), random.Next(6, 50)),
            };
            if (!room.TryPlace(width, height, out var x, out var y))
                break;
            area += width * height;
            for (var row = y; row < y + height; row++)
                for (var column = x; column < x + width; column++)
                {
                    // A place outside the atlas would fail here too, by its index.
                    Assert.False(isTaken[row, column]);
                    isTaken[row, column] = true;
                }
        }
        Assert.InRange((float)area / (size * size), 0.75f, 1);
        Assert.False(isTaken[4, 0]);
    }
}
