namespace Kelmora;

/// <summary>Holds tasks that wait to be carried out, by their id.</summary>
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
