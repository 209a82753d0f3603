using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.WorldLogic;

// Finds the things that scripts name by an address, such as Base["Shore"].Building["Mint"].
public sealed partial class Coordinator
{
    private const string DeadBehaviour = "Death";

    /// <summary>Takes an address from the text and returns the thing there, or None.</summary>
    public static GenericTarget GetObjectByAddress(ref TextParser address)
    {
        if (address.Match("Zombies"))
        {
            var ids = FindZombies(address);
            if (ids.Count > 0)
                return GenericTarget.FromZombieId(World!.ZombieSystem!, ids);
            Log.Error("Did not find any zombies");
            return GenericTarget.None;
        }

        var thing = TakeStart(ref address);
        while (!address.IsAtEnd && TakeStep(ref address, ref thing) && thing is not null && address.Match('.'))
        {
        }
        return GenericTarget.FromComponent(thing);
    }

    private static EngineObject? TakeStart(ref TextParser address)
    {
        EngineObject? start = null;
        if (address.Match("PlayUI"))
            start = PlayUI;
        if (address.Match("CommandPanel"))
            start = PlayUI?.CommandUI?.Instance;
        if (address.Match("Player"))
            start = World?.Soldier;
        if (address.MatchArr("Base", out var which))
            start = FindBase(ref which);
        if (start is not null)
            address.Match('.');
        return start;
    }

    /// <summary>Takes the next part of the address. Returns false when the text has no valid part.</summary>
    private static bool TakeStep(ref TextParser address, ref EngineObject? thing)
    {
        if (address.PeekMatch('"'))
        {
            var name = address.CreateItem().S;
            address.DoWS();
            thing = thing is null ? Scenes.FindObject(name)?.Transform : ObjectOf(thing)?.Transform.Find(name);
            return true;
        }
        if (address.Match("Entity"))
        {
            thing = ObjectOf(thing)?.Get<MonoEntity>();
            return true;
        }
        if (thing is not BaseSegment segment)
            return false;
        if (segment.Activators is [var activator, ..] && address.Match("Activator"))
            thing = activator.Transform;
        else if (address.MatchArr("Building", out var building))
            thing = segment.FindStructure(building.TrimQuotes().S) ?? thing;
        else if (address.MatchArr("BuildingSlot", out var keyword, "("))
            thing = segment.FindBuildingSlot(keyword.TrimQuotes().S) ?? thing;
        else
            return false;
        return true;
    }

    private static SceneObject? ObjectOf(EngineObject? thing) => thing switch
    {
        Component component => component.SceneObject,
        Transform transform => transform.SceneObject,
        _ => null,
    };

    /// <summary>
    /// The ids of all zombies that a script has created at the points of a collection, including dead ones.
    /// </summary>
    private static List<uint> FindZombies(TextParser collection)
    {
        var ids = new List<uint>();
        var arguments = collection.PeekMatch('[') ? collection.CreateItem() : collection;
        var name = TakeName(ref arguments);
        var spawns = World?.ZombieSpawnSystem;
        var index = spawns is null ? -1 : spawns.GetIndexForCollection(FindCollection(name));
        if (index < 0)
            Log.Error($"Failed to find zombie collection {collection}");
        else if (arguments.IsAtEnd)
            spawns!.GetSpawnedZombies(spawns.GetSpawnerIdForIndex(index), ids);
        return ids;
    }

    private static TransformCollection? FindCollection(string name)
    {
        var collections = new List<TransformCollection>();
        World?.SceneObject.GetBelow(collections);
        return collections.Find(each => each.SceneObject.Name == name);
    }

    /// <summary>
    /// Counts the zombies of a collection that have a certain behaviour. Without a behaviour it counts the living ones,
    /// and for "Death" the dead ones.
    /// </summary>
    private static int CountZombies(ref TextParser arguments)
    {
        var all = arguments.PeekMatch('[') ? arguments.CreateItem() : arguments.TakeParameter().Value;
        arguments.Match(',');
        var behaviour = TakeName(ref arguments);
        var ids = FindZombies(all);
        if (World?.ZombieSystem is not { } zombies)
            return 0;
        var behaviourId = behaviour.Length == 0 ? -1 : zombies.GetBehaviourByName(behaviour);
        var count = 0;
        foreach (var id in ids)
            if (behaviour == DeadBehaviour ? zombies.IsDead(id)
                : behaviourId < 0 ? !zombies.IsDead(id)
                : zombies.IsValid(id) && zombies.GetZombie(id).BehaviourId == behaviourId)
                count++;
        return count;
    }
}
