/*
 * Keeps the set of unlocked entity types, saves it as a list of file ids, and holds an entity list
 * that reports registrations. Loading passes each id it can resolve through the same method as a
 * new unlock, so listeners are notified once per type. It adds to the current set without clearing
 * it.
 */
using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora;

/// <summary>The types that the player has unlocked, and lists of entities that other code searches.</summary>
public sealed class PlayRegistry : Component
{
    /// <summary>
    /// Compared by reference, so a lookup succeeds only with the very instance that was unlocked.
    /// </summary>
    private readonly HashSet<EntityType> _unlockedItems = new(ReferenceEqualityComparer.Instance);

    public event Action? OnUnlockChanged;

    public EntityRegistry<EBuildingMedCentre> MedCentres { get; } = new();

    public void SetIsUnlocked(EntityType type, bool enable)
    {
        _unlockedItems.AddRemove(type, enable);
        // Raised even when the type already had this state.
        OnUnlockChanged?.Invoke();
    }

    public bool GetIsUnlocked(EntityType type) => _unlockedItems.Contains(type);

    /// <summary>Writes or reads the ids of the unlocked types. An empty id ends the list.</summary>
    public void Serialize(JBScope scope, BuildingCollection? kinds)
    {
        var id = "";
        if (scope.IsWriting)
        {
            foreach (var type in _unlockedItems)
            {
                // A type skipped here is missing from the save, so its unlock isn't restored.
                if (!FileIdExt.IsValidId(type.FileId))
                    continue;
                id = type.FileId;
                scope.SerializeB128(ref id);
            }
            id = "";
            scope.SerializeB128(ref id);
            return;
        }
        // An unknown id is logged and reading continues; when kinds is null, that happens to each
        // id.
        while (scope.CanReadOrWrite() && scope.SerializeB128(ref id) && !string.IsNullOrEmpty(id))
            if (kinds?.FindByFileId(id)?.Type is { } type)
                SetIsUnlocked(type, true);
            else
                Log.Error($"Failed to find building type {id}");
    }

    public sealed class EntityRegistry<T> where T : MonoEntity
    {
        private readonly List<T> _entities = [];

        public event Action<T, bool>? OnEntityRegistered;

        public IReadOnlyList<T> Entities => _entities;

        public void RegisterEntity(T entity, bool enable)
        {
            _entities.AddRemove(entity, enable);
            // Handlers run after the list was updated.
            OnEntityRegistered?.Invoke(entity, enable);
        }
    }
}
