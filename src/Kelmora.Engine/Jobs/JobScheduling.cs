namespace Kelmora.Engine;

/// <summary>
/// Schedules jobs on the worker threads. The job is copied, so later changes of the caller's value have no effect on
/// it.
/// </summary>
public static class JobScheduling
{
    public static JobHandle Schedule<T>(this T job, JobHandle after = default) where T : struct, IJob =>
        JobQueue.Schedule<SingleJobRecord<T>, T>(job, 1, 1, [after]);

    /// <summary>
    /// Runs the job for the indices from 0 to <paramref name="length"/> - 1, in batches of at most
    /// <paramref name="batchSize"/>.
    /// </summary>
    public static JobHandle ScheduleBatch<T>(this T job, int length, int batchSize, JobHandle after = default)
        where T : struct, IJobBatch
    {
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(batchSize);
        return JobQueue.Schedule<BatchJobRecord<T>, T>(job, length, batchSize, [after]);
    }
}
