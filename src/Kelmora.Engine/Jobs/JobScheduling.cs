namespace Kelmora.Engine;

/// <summary>Sends jobs to the worker threads. The job is copied: later changes of the caller's value do not reach it.</summary>
public static class JobScheduling
{
    public static JobHandle Schedule<T>(this T job, JobHandle after = default) where T : struct, IJob =>
        JobQueue.Schedule<SingleJobRecord<T>, T>(job, 1, 1, [after]);

    /// <summary>Runs the job over 0 to <paramref name="length"/> - 1, at most <paramref name="batchSize"/> at a time.</summary>
    public static JobHandle ScheduleBatch<T>(this T job, int length, int batchSize, JobHandle after = default)
        where T : struct, IJobBatch
    {
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(batchSize);
        return JobQueue.Schedule<BatchJobRecord<T>, T>(job, length, batchSize, [after]);
    }
}
