using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// What the queue knows of one piece of scheduled work. Records are used again as soon as their work is done; the
/// version tells old handles from new ones. All fields but the version belong to the queue's lock.
/// </summary>
internal abstract class JobRecord
{
    /// <summary>Work that waits for this.</summary>
    public readonly List<JobRecord> Dependents = [];

    /// <summary>Work that this waits for.</summary>
    public readonly List<JobHandle> Dependencies = [];

    public int Version;
    public int Length;
    public int BatchSize;

    /// <summary>Where the next batch begins.</summary>
    public int NextStart;

    /// <summary>Batches begun or yet to begin.</summary>
    public int OpenBatches;

    /// <summary>Dependencies that are not done.</summary>
    public int Blockers;

    /// <summary>The last search for open batches that came by.</summary>
    public int LastSearch;

    public JobFailure? Failure;

    public bool HasBatchLeft => Blockers == 0 && NextStart < Length;

    public bool IsFinished(int version) => Volatile.Read(ref Version) != version;

    /// <summary>The error of finished work. A failed record is never used again, so it can still be asked.</summary>
    public JobFailure? GetFailure(int version) => Volatile.Read(ref Version) == version + 1 ? Failure : null;

    /// <summary>Makes every handle read as done. An odd step marks a failure.</summary>
    public void Finish()
    {
        NextStart = 0;
        Volatile.Write(ref Version, Version + (Failure == null ? 2 : 1));
    }

    public abstract void Execute(int start, int count);

    /// <summary>Lets go of the job and offers the record for the next one.</summary>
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
