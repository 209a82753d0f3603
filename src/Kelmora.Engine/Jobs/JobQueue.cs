/*
 * Keeps scheduled jobs as linked records and hands their batches to background workers and to
 * callers that wait. Schedule ties a new record to its unfinished dependencies; once none is left,
 * Release queues it and wakes idle workers, which fetch batches through TakeReadyBatch. Execute
 * runs a batch outside the lock, and the thread that ends the last one calls Finish, which
 * releases the dependents. Wait takes batches from the records directly, not from the queue. Gate
 * guards the queue, counters and records; Follow, Release, TakeBatch, TakeBatchOf and Finish
 * expect it to be held.
 */
using System.Threading;

namespace Kelmora.Engine;

/// <summary>Gives scheduled jobs to the worker threads, in the order in which they become ready to run.</summary>
internal static class JobQueue
{
    private static readonly object Gate = new();
    private static readonly Queue<JobHandle> Ready = [];
    private static readonly SemaphoreSlim Wake = new(0);
    /// <summary>
    /// Workers that found the queue empty and have not yet been given a permit of Wake.
    /// </summary>
    private static int _idleWorkers;
    private static int _waitingCallers;
    private static int _searches;
    private static bool _isStarted;

    public static JobHandle Schedule<TRecord, TJob>(TJob job, int length, int batchSize, ReadOnlySpan<JobHandle> after)
        where TRecord : JobRecord<TRecord, TJob>, new()
        where TJob : struct
    {
        lock (Gate)
        {
            StartWorkers();

            var record = JobRecord<TRecord, TJob>.Take(job);
            record.Length = length;
            record.BatchSize = batchSize;
            // Rounds up: 10 items in batches of 4 give (10 + 3) / 4 = 3, and no items give 0. The
            // sum is a long because it could overflow an int.
            record.OpenBatches = (int)(((long)length + batchSize - 1) / batchSize);
            foreach (var dependency in after)
                Follow(record, dependency);

            // Must come before Release, which finishes a job without batches at once and so
            // changes the version. A handle made afterwards would carry the new version and not
            // count as done.
            var handle = new JobHandle(record);
            if (record.Blockers == 0)
                Release(record);

            return handle;
        }
    }

    public static JobHandle Combine(ReadOnlySpan<JobHandle> handles)
    {
        JobHandle only = default;
        var open = 0;
        foreach (var handle in handles)
        {
            // A failed job is kept among the dependencies, so that its error isn't lost.
            if (handle.IsCompleted && handle.Record?.GetFailure(handle.Version) is null)
                continue;

            only = handle;
            open++;
        }

        // With no open handle this is the default one, and a single open handle is returned as it
        // is. Otherwise an empty job follows them all and collects their first error.
        return open < 2 ? only : Schedule<SingleJobRecord<NoJob>, NoJob>(default, 0, 1, handles);
    }

    /// <summary>
    /// Waits until a job is done. Meanwhile the calling thread runs batches of the job, or of those it depends on.
    /// </summary>
    public static void Wait(JobHandle handle)
    {
        while (true)
        {
            JobRecord? record;
            int start, count;
            lock (Gate)
            {
                // Each try needs a new search number, or records marked by the previous try would
                // be skipped.
                while (!TakeBatchOf(handle, ++_searches, out record, out start, out count))
                {
                    if (handle.IsCompleted)
                        return;

                    _waitingCallers++;
                    // Gives up Gate while asleep. Finish wakes the caller, which searches again,
                    // since a dependent may have become ready.
                    Monitor.Wait(Gate);
                    _waitingCallers--;
                }
            }

            Execute(record, start, count);
        }
    }

    private static void StartWorkers()
    {
        if (_isStarted)
            return;

        _isStarted = true;
        var count = Math.Clamp(Environment.ProcessorCount - 1, 1, 16);
        for (var i = 0; i < count; i++)
            new Thread(Work) { IsBackground = true, Name = $"Job worker {i}" }.UnsafeStart();
    }

    private static void Work()
    {
        while (true)
        {
            if (TakeReadyBatch(out var record, out var start, out var count))
                Execute(record, start, count);
            else
                Wake.Wait();
        }
    }

    /// <summary>
    /// Makes the record wait for an unfinished dependency; from a finished one it only takes over
    /// the error. A dependency given twice is counted twice in Blockers and also listed twice in
    /// Dependents, so the count still reaches 0.
    /// </summary>
    private static void Follow(JobRecord record, JobHandle dependency)
    {
        if (dependency.Record is not { } other)
            return;

        if (dependency.IsCompleted)
        {
            record.Failure ??= other.GetFailure(dependency.Version);
            return;
        }

        other.Dependents.Add(record);
        record.Dependencies.Add(dependency);
        record.Blockers++;
    }

    private static void Release(JobRecord record)
    {
        if (record.OpenBatches == 0)
        {
            Finish(record);
            return;
        }

        Ready.Enqueue(new JobHandle(record));
        // With 10 open batches and 3 idle workers, 3 are woken. They are subtracted here, not when
        // they wake, so that another Release before then doesn't count them again.
        var woken = Math.Min(record.OpenBatches, _idleWorkers);
        if (woken > 0)
        {
            _idleWorkers -= woken;
            Wake.Release(woken);
        }
    }

    private static bool TakeReadyBatch([NotNullWhen(true)] out JobRecord? record, out int start, out int count)
    {
        lock (Gate)
        {
            while (Ready.TryPeek(out var handle))
            {
                // A job stays in the queue after a waiting caller has taken its last batch.
                if (!handle.IsCompleted && handle.Record!.HasBatchLeft)
                {
                    record = handle.Record;
                    TakeBatch(record, out start, out count);
                    return true;
                }

                Ready.Dequeue();
            }

            // Counted under the same lock that found the queue empty. A job queued before the
            // worker reaches Wake.Wait leaves a permit there, so the wake-up isn't lost.
            _idleWorkers++;
            record = null;
            start = count = 0;
            return false;
        }
    }

    /// <summary>
    /// Searches depth first: the job itself, then what it depends on. False means that nothing can
    /// be taken now, though batches may still be running on other threads.
    /// </summary>
    private static bool TakeBatchOf(
        JobHandle handle, int search, [NotNullWhen(true)] out JobRecord? record, out int start, out int count)
    {
        record = null;
        start = count = 0;
        // A job may be reached through several dependents, but has to be looked at only once in each search.
        if (handle.IsCompleted || handle.Record!.LastSearch == search)
            return false;

        handle.Record.LastSearch = search;
        if (handle.Record.HasBatchLeft)
        {
            record = handle.Record;
            TakeBatch(record, out start, out count);
            return true;
        }

        foreach (var dependency in handle.Record.Dependencies)
        {
            if (TakeBatchOf(dependency, search, out record, out start, out count))
                return true;
        }

        return false;
    }

    private static void TakeBatch(JobRecord record, out int start, out int count)
    {
        // For 10 items in batches of 4, the calls give start 0, 4 and 8 with counts 4, 4 and 2.
        start = record.NextStart;
        count = Math.Min(record.BatchSize, record.Length - start);
        record.NextStart += count;
    }

    private static void Execute(JobRecord record, int start, int count)
    {
        JobFailure? failure = null;
        try
        {
            record.Execute(start, count);
        }
        catch (Exception exception)
        {
            failure = new JobFailure(exception);
        }

        // OpenBatches falls after the batch has run, not when it is taken, so the job isn't done
        // while a batch still runs. After an error the other batches run too, and the first error
        // stored is kept.
        lock (Gate)
        {
            record.Failure ??= failure;
            if (--record.OpenBatches == 0)
                Finish(record);
        }
    }

    private static void Finish(JobRecord record)
    {
        // The version changes first, so dependents released below, and callers woken at the end,
        // already see this job as done.
        record.Finish();

        // Dependents run even after a failure; otherwise callers that wait for them would wait forever.
        foreach (var dependent in record.Dependents)
        {
            dependent.Failure ??= record.Failure;
            if (--dependent.Blockers == 0)
                Release(dependent);
        }

        record.Dependents.Clear();
        record.Dependencies.Clear();
        if (record.Failure is null)
            record.Recycle();

        if (_waitingCallers > 0)
            Monitor.PulseAll(Gate);
    }

    /// <summary>
    /// Only gives Combine a job type. Its length is 0, so Release finishes it without running
    /// Execute.
    /// </summary>
    private struct NoJob : IJob
    {
        public readonly void Execute() { }
    }
}
