namespace Kelmora;

/// <summary>Holds work that waits for somebody to do it, by id.</summary>
public sealed partial class TaskQueueSystem : SystemBase
{
    private const int Capacity = 64;

    private NativeHashMap<int, TaskQueueItem> _queueItems;

    protected override void OnCreate()
    {
        base.OnCreate();
        _queueItems = new NativeHashMap<int, TaskQueueItem>(Capacity);
    }

    protected override void OnDispose() => _queueItems.Dispose();
}
