/*
 * Keeps a tally for each base, created on first need by RequireResults and raised by Count after
 * looking up the base by reference.
 */
using Kelmora.Bases;

namespace Kelmora.Missions;

// How often each base fought and held each wave. This is not saved.
public partial class BattleSystem
{
    private readonly List<BaseResults> _results = [];

    public sealed class BaseResults(BaseSegment segment)
    {
        public BaseSegment Segment { get; } = segment;

        /// <summary>The results by the index of the wave.</summary>
        public List<WaveResults> Waves { get; } = [];
    }

    public readonly record struct WaveResults(int AttemptCount, int VictoryCount);

    /// <summary>
    /// Gives null for a base that has no tally yet, and adds none, unlike RequireResults.
    /// </summary>
    public BaseResults? GetResults(BaseSegment? segment) => _results.Find(results => ReferenceEquals(results.Segment, segment));

    public BaseResults RequireResults(BaseSegment segment)
    {
        if (GetResults(segment) is { } known)
            return known;
        var results = new BaseResults(segment);
        _results.Add(results);
        return results;
    }

    private void Count(BaseSegment segment, int level, bool isVictory)
    {
        var waves = RequireResults(segment).Waves;
        // Fills the gap with zero tallies, so that the index equals the level. A victory at level
        // 2 on an empty list adds three entries and turns the last into (1, 1). The level must not
        // be negative.
        while (waves.Count <= level)
            waves.Add(default);
        var (attempts, victories) = waves[level];
        waves[level] = new(attempts + 1, victories + (isVictory ? 1 : 0));
    }
}
