namespace Kelmora.Persistence;

/// <summary>Lists the keys of a store, at once or after a while.</summary>
public interface IPersistenceListInterface
{
    bool GetTaskComplete(int taskId);
    void GetItems(ICollection<string> items);
    void RegisterCallback(int taskId, Action continuation);
}
