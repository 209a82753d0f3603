using AffectedRange = Kelmora.Terrain.HTE_ComponentBase.AffectedRange;
using ApplicationContext = Kelmora.Terrain.HTE_ComponentBase.ApplicationContext;

namespace Kelmora.Terrain;

public partial class HTEApplier
{
    // Limits the work that is under way.
    private const int StepsBetweenWaits = 10;

    private JobHandle ScheduleInOrder(
        HTerrainSystem.HeightData heights, AffectedRange[] ranges, Rect area, JobHandle[] jobs, ref ApplicationContext context)
    {
        JobHandle last = default, checkpoint = default;
        for (var i = 0; i < ranges.Length; i++)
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
        for (var i = 0; i < ranges.Length; i++)
        {
            if (AffectedRange.Overlap(ranges[i].Range, area))
                jobs[i] = _components[i].Apply(order.Enter(i), heights, ref context);
        }

        return order.CombineLeaves();
    }

    /// <summary>Finds out for which earlier edits each edit has to wait.</summary>
    private sealed class JobOrder(AffectedRange[] ranges, JobHandle[] jobs)
    {
        private const int StepsBetweenCompactions = 20;

        /// <summary>Edits that a later one covers whole and waits for.</summary>
        private readonly HashSet<int> _occluded = [];

        /// <summary>Edits that no other one waits for yet.</summary>
        private readonly HashSet<int> _leaves = [];
        private readonly HashSet<int> _dependencies = [];
        private readonly Dictionary<int, int> _firstDependents = [];

        /// <summary>All edits before this index are done, or waited for.</summary>
        private int _start;
        private int _countdown = StepsBetweenCompactions;

        /// <summary>Returns the work for which an edit has to wait.</summary>
        public JobHandle Enter(int i)
        {
            if (--_countdown == 0)
                CompactJobs(i);

            JobHandle after = default;
            for (var j = i - 1; j >= _start; j--)
            {
                if (!ranges[i].DependsOn(ranges[j]))
                    continue;

                _dependencies.Add(j);
                if (ranges[i].Occludes(ranges[j]))
                {
                    _occluded.Add(j);
                    CompactJobs(i);
                }

                // This edit already waits for another one, which waits for that edit.
                if (!_firstDependents.TryGetValue(j, out var first))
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
            foreach (var leaf in _leaves)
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

                // The job is done, and this only throws its exception.
                jobs[_start].Complete();
            }
        }
    }
}
