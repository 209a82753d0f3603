/*
 * Checks that the random source repeats for a given seed, keeps to its ranges and spreads points
 * evenly. Fixed seeds make the statistical checks give the same result in each run.
 */
namespace Kelmora.Engine.Tests;

public class ChanceTests
{
    [Fact]
    public void A_seed_repeats_the_run()
    {
        Chance.Seed(5);
        var first = (Chance.Float(), Chance.Range(0, 1000), Chance.InSphere());
        Chance.Seed(5);
        // Each draw advances the sequence, so the draws must come in the same order as before.
        Assert.Equal(first, (Chance.Float(), Chance.Range(0, 1000), Chance.InSphere()));
    }

    [Fact]
    public void Ranges_reach_their_ends_as_promised()
    {
        Chance.Seed(1);
        var open = new HashSet<int>();
        var closed = new HashSet<int>();
        for (var i = 0; i < 200; i++)
        {
            open.Add(Chance.Range(-1, 2));
            closed.Add(Chance.RangeInclusive(-1, 2));
        }
        Assert.Equal([-1, 0, 1], open.Order());
        Assert.Equal([-1, 0, 1, 2], closed.Order());
        // An empty range returns its start instead of failing.
        Assert.Equal(7, Chance.Range(7, 7));
        Assert.Equal(7, Chance.RangeInclusive(7, 7));
        // The width of this range does not fit into an int, and in the next line the upper end
        // plus one would overflow.
        Assert.InRange(Chance.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
        Assert.InRange(Chance.RangeInclusive(int.MaxValue - 1, int.MaxValue), int.MaxValue - 1, int.MaxValue);
    }

    [Fact]
    public void Points_fill_the_disc_and_the_sphere_evenly()
    {
        Chance.Seed(1);
        var (inner, outer) = (0, 0);
        var (disc, sphere) = (Vector2.Zero, Vector3.Zero);
        for (var i = 0; i < 4000; i++)
        {
            var (flat, solid) = (Chance.InDisc(), Chance.InSphere());
            Assert.InRange(flat.Length(), 0, 1.0001f);
            Assert.InRange(solid.Length(), 0, 1.0001f);
            // Half the radius holds a quarter of the disc, about 1000 of 4000 points, but an
            // eighth of the sphere, about 500; "outer" counts the latter.
            if (flat.Length() < 0.5f) inner++;
            if (solid.Length() < 0.5f) outer++;
            disc += flat / 4000;
            sphere += solid / 4000;
        }
        Assert.InRange(inner, 900, 1100);
        Assert.InRange(outer, 400, 600);
        // The sums are averages, which lie near the centre if no direction is preferred.
        Assert.InRange(disc.Length(), 0, 0.05f);
        Assert.InRange(sphere.Length(), 0, 0.05f);
    }
}
