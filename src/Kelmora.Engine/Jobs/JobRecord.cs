using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// The queue's data about one scheduled job. A record is reused as soon as its job is done, and handles of earlier jobs
/// are recognised by their version. All fields except the version may only be used under the queue's lock.
/// </summary>
internal abstract class JobRecord
{
    /// <summary>The jobs that wait for this one.</summary>
    public readonly List<JobRecord> Dependents = [];

    /// <summary>The jobs that this one waits for.</summary>
    public readonly List<JobHandle> Dependencies = [];

    public int Version;
    public int Length;
    public int BatchSize;

    /// <summary>The index at which the next batch begins.</summary>
    public int NextStart;

    /// <summary>The number of batches that are not finished yet.</summary>
    public int OpenBatches;

    /// <summary>The number of dependencies that are not finished yet.</summary>
    public int Blockers;

    /// <summary>The number of the last search for open batches that looked at this job.</summary>
    public int LastSearch;

    public JobFailure? Failure;

    public bool HasBatchLeft => Blockers == 0 && NextStart < Length;

    public bool IsFinished(int version) => Volatile.Read(ref Version) != version;

    /// <summary>
    /// The error of a finished job, or null. The record of a failed job is never reused, so its error stays available.
    /// </summary>
    public JobFailure? GetFailure(int version) => Volatile.Read(ref Version) == version + 1 ? Failure : null;

    /// <summary>
    /// Makes all handles of the job count as done. The version grows by 1 after a failure, otherwise by 2.
    /// </summary>
    public void Finish()
    {
        NextStart = 0;
        Volatile.Write(ref Version, Version + (Failure is null ? 2 : 1));
    }

    public abstract void Execute(int start, int count);

    /// <summary>Clears the job and makes the record available for the next one.</summary>
    public abstract void Recycle();
}

/// <inheritdoc/>
internal abstract class JobRecord<TRecord, TJob> : JobRecord
    where TRecord : JobRecord<TRecord, TJob>, new()
    where TJob : struct
{
    private static readonly Stack<TRecord> Free = [];

    protected TJob Job;

    public static TRecord Take(TJob job)
    {
        var record = Free.TryPop(out var free) ? free : new TRecord();
        record.Job = job;
        return record;
    }

    public override void Recycle()
    {
        Job = default;
        Free.Push((TRecord)this);
    }
}

internal sealed class SingleJobRecord<T> : JobRecord<SingleJobRecord<T>, T> where T : struct, IJob
{
    public override void Execute(int start, int count) => Job.Execute();
}

internal sealed class BatchJobRecord<T> : JobRecord<BatchJobRecord<T>, T> where T : struct, IJobBatch
{
    public override void Execute(int start, int count)
    {
        var job = Job;
        job.Execute(start, count);
    }
}
