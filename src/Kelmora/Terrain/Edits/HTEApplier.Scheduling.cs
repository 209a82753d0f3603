using AffectedRange = Kelmora.Terrain.HTE_ComponentBase.AffectedRange;
using ApplicationContext = Kelmora.Terrain.HTE_ComponentBase.ApplicationContext;

namespace Kelmora.Terrain;

public partial class HTEApplier
{
    // Bounds the work that is under way.
    private const int StepsBetweenWaits = 10;

    private JobHandle ScheduleInOrder(
        HTerrainSystem.HeightData heights, AffectedRange[] ranges, Rect area, JobHandle[] jobs, ref ApplicationContext context)
    {
        JobHandle last = default, checkpoint = default;
        for (int i = 0; i < ranges.Length; i++)
        {
            if (!AffectedRange.Overlap(ranges[i].Range, area))
                continue;

            jobs[i] = last = _components[i].Apply(last, heights, ref context);
            if (i % StepsBetweenWaits != 0)
                continue;

            checkpoint.Complete();
            checkpoint = last;
        }

        return last;
    }

    private JobHandle ScheduleConcurrently(
        HTerrainSystem.HeightData heights, AffectedRange[] ranges, Rect area, JobHandle[] jobs, ref ApplicationContext context)
    {
        var order = new JobOrder(ranges, jobs);
        for (int i = 0; i < ranges.Length; i++)
        {
            if (AffectedRange.Overlap(ranges[i].Range, area))
                jobs[i] = _components[i].Apply(order.Enter(i), heights, ref context);
        }

        return order.CombineLeaves();
    }

    /// <summary>Finds out for which earlier edits each one has to wait.</summary>
    private sealed class JobOrder(AffectedRange[] ranges, JobHandle[] jobs)
    {
        private const int StepsBetweenCompactions = 20;

        /// <summary>Edits for which a later one waits that covers them whole.</summary>
        private readonly HashSet<int> _occluded = [];

        /// <summary>Edits that nobody waits for yet.</summary>
        private readonly HashSet<int> _leaves = [];
        private readonly HashSet<int> _dependencies = [];
        private readonly Dictionary<int, int> _firstDependents = [];

        /// <summary>Everything before is done, or waited for.</summary>
        private int _start;
        private int _countdown = StepsBetweenCompactions;

        /// <summary>What the next edit has to wait for.</summary>
        public JobHandle Enter(int i)
        {
            if (--_countdown == 0)
                CompactJobs(i);

            JobHandle after = default;
            for (int j = i - 1; j >= _start; j--)
            {
                if (!ranges[i].DependsOn(ranges[j]))
                    continue;

                _dependencies.Add(j);
                if (ranges[i].Occludes(ranges[j]))
                {
                    _occluded.Add(j);
                    CompactJobs(i);
                }

                // Whoever waits for the first dependent waits for this one too.
                if (!_firstDependents.TryGetValue(j, out int first))
                {
                    _firstDependents.Add(j, i);
                    _leaves.Remove(j);
                }
                else if (_dependencies.Contains(first))
                {
                    continue;
                }

                after = JobHandle.Combine(after, jobs[j]);
            }

            _dependencies.Clear();
            _leaves.Add(i);
            return after;
        }

        public JobHandle CombineLeaves()
        {
            JobHandle all = default;
            foreach (int leaf in _leaves)
            {
                if (leaf >= _start)
                    all = JobHandle.Combine(all, jobs[leaf]);
            }

            return all;
        }

        private void CompactJobs(int end)
        {
            _countdown = StepsBetweenCompactions;
            for (; _start < end; _start++)
            {
                if (_occluded.Contains(_start))
                    continue;

                if (!jobs[_start].IsCompleted)
                    return;

                // Done: this only tells of a failure.
                jobs[_start].Complete();
            }
        }
    }
}
