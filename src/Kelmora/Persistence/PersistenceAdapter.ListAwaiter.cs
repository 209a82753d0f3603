using System.Runtime.CompilerServices;

namespace Kelmora.Persistence;

public abstract partial class PersistenceAdapter
{
    /// <summary>Awaits the end of a listing, which then gives the keys through <see cref="GetSaves"/>.</summary>
    public readonly record struct ListAwaiter(IPersistenceListInterface? Adapter, int TaskId) : INotifyCompletion
    {
        public bool IsCompleted => Adapter is null || Adapter.GetTaskComplete(TaskId);
        public ListAwaiter GetAwaiter() => this;
        public ListAwaiter GetResult() => this;
        public void OnCompleted(Action continuation) => Adapter!.RegisterCallback(TaskId, continuation);

        public void GetSaves(ICollection<string> items) => Adapter?.GetItems(items);
    }
}
