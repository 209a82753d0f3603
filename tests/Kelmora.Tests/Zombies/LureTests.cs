using Kelmora.Mathematics;
using Kelmora.Zombies;

namespace Kelmora.Tests.Zombies;

/// <summary>What draws the horde, to which place, and for how long.</summary>
public sealed class LureTests
{
    private readonly ZombieInfluenceMaps _maps = new();

    public LureTests() => _maps.Allocate(new Int2(20, 10));

    [Fact]
    public void A_source_draws_from_all_sides_the_more_the_nearer()
    {
        _maps.AppendLure(new(84, 0, 44), default, 100, 30);

        var near = _maps.GetLureDelta(new(76, 44));
        var far = _maps.GetLureDelta(new(60, 44));
        Assert.True(near.X > far.X && far.X > 0, $"{near}, {far}");
        Expect.Less(_maps.GetLureDelta(new(92, 44)).X, 0);
        Assert.Equal(default, _maps.GetLureDelta(new(120, 44)));
    }

    [Fact]
    public void A_road_draws_along_itself_and_one_point_is_no_road()
    {
        _maps.AppendLurePath([new(20, 40), new(140, 40)], 10, 50);
        Assert.True(_maps.GetLureDelta(new(80, 37)) is { X: > 1 } middle && middle.X > MathF.Abs(middle.Y));
        _maps.AppendLurePath([new(80, 70)], 10, 50);
        Assert.Equal(default, _maps.GetLureDelta(new(80, 70)));
    }

    [Theory]
    [InlineData(-1, -1, 10, 0)]
    [InlineData(5, -1, 0, 10)]
    [InlineData(160, 5, -10, 0)]
    [InlineData(5, 80, 0, -10)]
    public void Beyond_the_land_every_sleeper_is_drawn_back(float x, float z, float pullX, float pullZ) =>
        Assert.Equal(new Vector2(pullX, pullZ), _maps.GetLureDelta(new(x, z)));

    [Fact]
    public void A_lure_that_is_not_renewed_is_gone_within_a_minute()
    {
        _maps.AppendLure(new(84, 0, 44), new(1000, -1000), 0, 4);
        Assert.Equal(127 / 16f, _maps.GetLureDelta(new(84, 44)).X);
        var luck = new RandomSequence(5);
        var ticks = 0;
        for (; _maps.GetLureDelta(new(84, 44)) != default; ticks++)
            _maps.DecayLure(512, luck.Next());
        Assert.InRange(ticks, 60, 140);
    }
}
