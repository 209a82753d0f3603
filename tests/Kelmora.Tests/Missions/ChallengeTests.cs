using Kelmora.Foundation;
using Kelmora.Missions;
using Kelmora.Tests.Foundation;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Missions;

public sealed class ChallengeTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    private sealed class Counter : WorldValue
    {
        public int Value;

        public override int ComputeValue() => Value;

        public void Set(int value)
        {
            Value = value;
            NotifyValueChanged();
        }

        protected override void BindListener(bool enable) { }
    }

    [Fact]
    public void A_count_can_pass_several_tiers_at_once_and_the_last_tier_ends_the_challenge()
    {
        var counter = new Counter();
        var challenge =
            new Challenge
            {
                Statistic = counter, Tiers = [new(10), new(50), new(100)],
                Display = new("Level {{Level}} of {{Levels}}", "{{Count}}, then {{MaxCount}}")
            };
        var system = _world.Add<ChallengeSystem>();
        challenge.Initialise(system, 0);
        var told = 0;
        system.OnChallengeProgress += _ => told++;

        foreach (var (value, tier, progress, share, news) in ((int, int, int, float, int)[])
            [(9, 0, 9, 0.9f, 0), (60, 2, 60, 0.2f, 1), (60, 2, 60, 0.2f, 0), (3000, 3, 3000, 1, 1), (4000, 3, 3000, 1, 0)])
        {
            counter.Set(value);
            Assert.Equal((tier, progress, news), (challenge.CurrentTask, challenge.Progress.Progress, told));
            Assert.Equal(share, challenge.GetCurrentTierProgress(), 1e-6f);
            told = 0;
        }
        Assert.True(challenge is { IsComplete: true, IsStarted: true } && challenge.GetNetProgress() == 1);
        Assert.Equal(("Level 2 of 3", "50, then 100"), (challenge.GenerateDisplayForTier(1).Name, challenge.GenerateDisplayForTier(1).Description));
        Assert.Equal("Level 4 of 3", challenge.GenerateDisplayForTier(3).Name);

        challenge.Release();
        Assert.False(counter.HasListeners);
    }

    /// <summary>
    /// Earlier versions read large counts rounded down. The exact counts are saved behind them, for versions that know them.
    /// </summary>
    [Theory]
    [InlineData(6u, false, 41u, 3_000u)]
    [InlineData(6u, true, 40u, 2_944u)]
    [InlineData(2u, true, 41u, 3_000u)]
    public void Saved_counts_are_read_back_in_every_version(uint version, bool isOld, uint first, uint second)
    {
        var text = SaveText.Write(document =>
        {
            document.Version = version;
            if (!isOld)
            {
                Make(41, 3_000).Serialize(document);
                return;
            }
            JBScope scope = document;
            var (time, count, none) = (90L, 2, 0);
            if (version > 4)
                scope.SerializeExp2B(ref time);
            scope.SerializeVariant(ref count);
            foreach (var kills in (uint[])[41, 3_000])
            {
                var value = kills;
                if (version > 2)
                    scope.SerializeExp1B(ref value);
                else
                    scope.SerializeVariant(ref value);
            }
            for (var i = 0; i < 3 && version > 2; i++)
                if (i == 0)
                    scope.SerializeExp1B(ref none);
                else
                    scope.SerializeExp2B(ref none);
            var end = "-";
            scope.SerializeB128(ref end);
        });
        // The count of a kind that this game does not have is dropped.
        foreach (var kinds in (int[])[2, 1])
        {
            var read = Make(new uint[kinds]);
            using var document = SaveText.Read(text);
            document.Version = version;
            read.Serialize(document);
            Assert.Equal(kinds == 2 ? [first, second] : [first], read.Statistics.ZombiesKilled);
            Assert.Equal(kinds == 2 ? first + second : first, read.Statistics.TotalZombiesKilled);
            Assert.Equal(version < 5 ? 0 : 90, read.Statistics.ActiveGameTime.TotalSeconds);
        }
    }

    private ChallengeSystem Make(params uint[] kills)
    {
        var system = _world.Add<ChallengeSystem>();
        (system.Statistics.ZombiesKilled, system.Statistics.ActiveGameTime) = (kills, TimeSpan.FromSeconds(90.4));
        return system;
    }
}
