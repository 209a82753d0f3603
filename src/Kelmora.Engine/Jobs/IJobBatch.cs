namespace Kelmora.Engine;

/// <summary>
/// Work on a range, cut into batches that several worker threads run at the same time. Every batch runs on a copy of
/// its own, so fields may serve as scratch values; what the fields refer to is shared.
/// </summary>
public interface IJobBatch
{
    void Execute(int start, int count);
}
