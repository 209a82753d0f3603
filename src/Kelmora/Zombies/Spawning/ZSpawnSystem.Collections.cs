/*
 * Ties each collection of points to a spawner and fills its points on request.
 * RequireIndexForCollection finds or adds the entry, and SpawnCollectionItems takes the index it
 * returns. That index is not the spawner id, which the entry holds. Entries are appended or
 * replaced in place, so an index keeps its collection.
 */
namespace Kelmora.Zombies;

// Zombies at authored points, created when a script asks for them.
public partial class ZSpawnSystem
{
    private const int None = -1;

    /// <summary>The index of a collection; -1 when no zombies were ever asked for at its points.</summary>
    public int GetIndexForCollection(TransformCollection? collection)
    {
        for (var i = 0; i < _collectionSpawns.Count; i++)
            if (ReferenceEquals(_collectionSpawns[i].Collection, collection))
                return i;
        return None;
    }

    public int RequireIndexForCollection(TransformCollection? collection)
    {
        if (collection is null)
            return None;
        var index = GetIndexForCollection(collection);
        if (index < 0)
        {
            index = _collectionSpawns.Count;
            _collectionSpawns.Add(new CollectionSpawn(collection, None));
        }
        // An entry keeps -1 when CreateSpawner fails; its index is still returned, and a later
        // call tries again.
        if (_collectionSpawns[index].Id >= 0)
            return index;
        var id = CreateSpawner();
        if (id < 0)
            return index;
        _collectionSpawns[index] = new CollectionSpawn(collection, id);
        // A copy of the struct, so the shared static value stays unchanged. Its capacity of 0
        // keeps the spawner out of OnUpdate.
        var configuration = SpawnerConfiguration.TransformCollection;
        if (collection is TransformCollectionZombies own)
        {
            configuration.BehaviourId = (sbyte)(own.DefaultBehaviour?.BehaviourId ?? None);
            configuration.EmergeBehaviourId = (sbyte)(own.StartBehaviour?.BehaviourId ?? None);
        }
        SetSpawnerConfiguration(id, configuration);
        return index;
    }

    public int GetSpawnerIdForCollection(TransformCollection? collection) => GetSpawnerIdForIndex(GetIndexForCollection(collection));

    public int GetSpawnerIdForIndex(int index) => index >= 0 ? _collectionSpawns[index].Id : None;

    /// <summary>Fills a collection up to one living zombie for each of its points.</summary>
    /// <param name="templates">The kinds to create; null for the collection's own.</param>
    /// <param name="behaviourId">What the new zombies do; -1 for the collection's own choice.</param>
    public void SpawnCollectionItems(int index, ZombieTemplateCollection? templates = null, int behaviourId = None)
    {
        if (index < 0 || ZombieSystem is not { } zombies)
            return;
        var (collection, id) = _collectionSpawns[index];
        if (id < 0)
            return;
        var spawner = SpawnData[id];
        // The caller's choice comes first, then the spawner's configuration, then the collection's
        // default.
        if (behaviourId == None)
            behaviourId = spawner.Configuration.BehaviourId;
        int startId = spawner.Configuration.EmergeBehaviourId;
        if (collection is TransformCollectionZombies own)
        {
            templates ??= own.Templates;
            if (behaviourId == None)
                behaviourId = own.DefaultBehaviour?.BehaviourId ?? None;
            if (startId == None)
                startId = own.StartBehaviour?.BehaviourId ?? None;
        }
        templates ??= DefaultSpawnZombies;
        // Counts from the living zombies: with 5 points and 2 living, points 2, 3 and 4 get one
        // each.
        for (var i = GetAliveCount(id); i < collection.Count; i++)
        {
            var seed = SelectSeed(spawner);
            // The spawner's own kinds go first; a seed of 0 means that it gave none.
            if (seed == 0 && templates is not null)
                seed = zombies.CreateZombieSeed(templates);
            var heading = ZSystem.ToRotation(collection.GetWorldRotation(i));
            // AddZombie gets 0 in place of -1, while Begin gets the -1 itself and then sets no
            // next behaviour.
            var zombie = zombies.AddZombie(collection.GetWorldPosition(i), heading, seed, Math.Max(behaviourId, 0));
            if (zombie < 0)
                return;
            // Comes before Register, so that listeners find the start behaviour already set.
            Begin(zombie, startId, behaviourId);
            Register(id, zombie, i);
        }
    }
}
