namespace Kelmora.Mathematics;

/// <summary>Cuts long work into a sensible number of batches.</summary>
public static class IJobExtensions
{
    /// <summary>Schedules about 64 batches, none smaller than <paramref name="minIndicesPerJobCount"/>.</summary>
    public static JobHandle ScheduleBatchBetter<T>(
        this T jobData, int arrayLength, int minIndicesPerJobCount, JobHandle dependsOn = default)
        where T : struct, IJobBatch =>
        jobData.ScheduleBatch(arrayLength, Math.Max(arrayLength / 64, minIndicesPerJobCount), dependsOn);
}
