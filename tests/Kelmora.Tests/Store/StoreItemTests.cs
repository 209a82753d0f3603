using Kelmora.Store;
using static Kelmora.Store.Modification;
using TierOverride = Kelmora.Store.StoreItem.ConfigurationData.TierOverride;

namespace Kelmora.Tests.Store;

/// <summary>The prices of tiers, and how their commands are read.</summary>
public sealed class StoreItemTests
{
    private static readonly Currency Gold = new() { Name = "Gold" };

    public static TheoryData<string, TierOverride[], double[]> Prices => new()
    {
        { "grow by the factor", [Tier(0, 100, 4)], [100, 400, 1600] },
        { "grow by another factor from a tier on", [Tier(0, 100, 4), Tier(-1, 999, 2)], [100, 200, 400] },
        { "stand where they are given", [Tier(0, 100, 4), Tier(2, 50, 0)], [100, 400, 50] },
        { "rise by steps", [Tier(0, 100, -25)], [100, 125, 150] },
    };

    [Theory, MemberData(nameof(Prices))]
    public void Prices_(string name, TierOverride[] tiers, double[] expected)
    {
        _ = name;
        var item = new StoreItem { Configuration = { MaxTierCount = expected.Length, Overrides = tiers } };
        Assert.Equal(expected, Enumerable.Range(0, expected.Length).Select(i => item.GetTier(i).Cost.Amount));
        Assert.Equal(default, item.GetTier(expected.Length));
    }

    [Theory]
    [InlineData("StandardFactor*=1.5", "StandardFactor", Operators.MulEqual, "1.5")]
    [InlineData("a==b", "a", Operators.Compare, "b")]
    [InlineData("SpawnTurret=-2", "SpawnTurret", Operators.Equal, "-2")]
    [InlineData("nothing", "", Operators.Nop, "")]
    public void Commands_are_read(string line, string field, Operators kind, string value) =>
        Assert.Equal(new CommandData(field, kind, value), ParseCommand(line));

    [Theory]
    [InlineData("=3", 10, 3)]
    [InlineData("+=3", 10, 13)]
    [InlineData("-=3", 10, 7)]
    [InlineData("*=3", 10, 30)]
    [InlineData("/=3", 10, 3)]
    [InlineData("/=0", 10, 0)]
    [InlineData("=x", 10, 0)]
    public void Commands_change_whole_numbers(string command, int before, int after)
    {
        var run = new CommandContext();
        ApplyCommand(ref before, ParseCommand(command), ref run);
        Assert.Equal(after, before);
    }

    private static TierOverride Tier(int level, double cost, float factor) =>
        new() { LevelId = level, Data = new() { Cost = new(Gold, cost), CostFactor = factor } };
}
