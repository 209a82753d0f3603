/*
 * Saves entities as one child scope each and loads them by matching scope names to file ids, so
 * the order of the records need not be that of the list.
 */
using Kelmora.Foundation;
using Kelmora.Persistence;

namespace Kelmora.Bases;

public partial class BaseSegment
{
    /// <summary>Writes or reads entities, each in a scope of its file id. One broken scope does not take the next with it.</summary>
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
            return;
        }
        // The saved records drive the loop, so an entity without a record is not touched.
        while (true)
        {
            using var child = scope.ReadScope(null);
            if (!child.IsValid)
                return;
            var isKnown = false;
            foreach (var entity in entities)
            {
                // Null entities and null ids match nothing, and the first match takes the record.
                if (entity is not ISerializable saved || entity is not IFileId { FileId: { } id } || id != child.Name)
                    continue;
                isKnown = true;
                // Catching here lets the loop go on to the next record.
                try { saved.Serialize(child); }
                catch (Exception error) { Log.Exception(error); }
                break;
            }
            if (!isKnown)
                Log.Warning($"[LOAD] Nothing here is called {child.Name}; its record is left out.");
        }
    }
}
