namespace Kelmora.Engine;

/// <summary>Tells when scheduled work is done. The default handle is no work: done from the start.</summary>
public readonly struct JobHandle
{
    internal readonly JobRecord? Record;
    internal readonly int Version;

    internal JobHandle(JobRecord record) => (Record, Version) = (record, record.Version);

    public bool IsCompleted => Record == null || Record.IsFinished(Version);

    /// <summary>
    /// Waits until the work is done, and lends a hand. When it, or work that it came after, failed, the first caller
    /// gets the error.
    /// </summary>
    public void Complete()
    {
        if (Record == null)
            return;

        if (!Record.IsFinished(Version))
            JobQueue.Wait(this);

        Record.GetFailure(Version)?.Report();
    }

    /// <summary>A handle that is done when both are.</summary>
    public static JobHandle Combine(JobHandle a, JobHandle b) => Combine([a, b]);

    /// <summary>A handle that is done when all are.</summary>
    public static JobHandle Combine(params ReadOnlySpan<JobHandle> handles) => JobQueue.Combine(handles);
}
