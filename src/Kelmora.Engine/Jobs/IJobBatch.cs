namespace Kelmora.Engine;

/// <summary>
/// Work on a range of indices, cut into batches that several worker threads run at the same time. Each batch runs on
/// its own copy of the job, so fields can hold temporary values; objects that the fields refer to are shared.
/// </summary>
public interface IJobBatch
{
    void Execute(int start, int count);
}
