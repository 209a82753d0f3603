namespace Kelmora.Persistence;

/// <summary>A listing of the keys of a store. It may be complete at once or only after a while.</summary>
public interface IPersistenceListInterface
{
    bool GetTaskComplete(int taskId);
    void GetItems(ICollection<string> items);
    void RegisterCallback(int taskId, Action continuation);
}
