namespace Kelmora.Engine;

/// <summary>Tells whether a scheduled job is done. The default value stands for no job, and counts as done.</summary>
public readonly struct JobHandle
{
    internal readonly JobRecord? Record;
    internal readonly int Version;

    internal JobHandle(JobRecord record)
    {
        Record = record;
        Version = record.Version;
    }

    public bool IsCompleted => Record is null || Record.IsFinished(Version);

    /// <summary>
    /// Waits until the job is done, and helps to run it meanwhile. If the job, or one that it depends on, threw an
    /// error, the first caller gets that error.
    /// </summary>
    public void Complete()
    {
        if (Record is null)
            return;

        if (!Record.IsFinished(Version))
            JobQueue.Wait(this);

        Record.GetFailure(Version)?.Report();
    }

    /// <summary>A handle that is done when both jobs are.</summary>
    public static JobHandle Combine(JobHandle a, JobHandle b) => Combine([a, b]);

    /// <summary>A handle that is done when all of the jobs are.</summary>
    public static JobHandle Combine(params ReadOnlySpan<JobHandle> handles) => JobQueue.Combine(handles);
}
