using Kelmora.Foundation;
using Kelmora.Persistence;

namespace Kelmora.Bases;

public sealed partial class BaseSegment
{
    /// <summary>
    /// Writes or reads entities, each in a scope named by its file id, up to the mark that ends the list. An error in one scope
    /// doesn't stop the next from being read.
    /// </summary>
    public static void SerializeEntityList<T>(IReadOnlyList<T?> entities, JBScope scope) where T : class
    {
        if (scope.IsWriting)
        {
            foreach (var entity in entities)
            {
                if (!entity.IsAlive() || !GameSaveLoader.ShouldSerialize(entity))
                    continue;
                using var child = scope.CreateScope(((IFileId)entity).FileId);
                ((ISerializable)entity).Serialize(child);
            }
            using var end = scope.CreateScope(null);
            return;
        }
        while (true)
        {
            using var child = scope.ReadScope(null);
            if (string.IsNullOrEmpty(child.Name))
                return;
            if (FindEntity(entities, child.Name) is not { } saved)
            {
                Log.Error($"Failed to find structure {child.Name}");
                continue;
            }
            try { saved.Serialize(child); }
            catch (Exception error) { Log.Exception(error, saved as Component); }
        }
    }

    private static ISerializable? FindEntity<T>(IReadOnlyList<T?> entities, string id) where T : class
    {
        foreach (var entity in entities)
            if (entity.IsAlive() && entity is ISerializable saved && entity is IFileId { FileId: { } own } && own == id)
                return saved;
        return null;
    }
}
