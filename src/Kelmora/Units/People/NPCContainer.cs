using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>Gathers people: they stand side by side, in the order in which they came.</summary>
public class NPCContainer : MonoEntity, INPCContainer, IEntityContainer
{
    private List<MonoEntity>? _npcs;

    /// <summary>The group for an entity in this container: the nearest above it, or that of its base. Null for none.</summary>
    public static INPCContainer? GetNPCContainer(IEntityContainer? container)
    {
        for (; container is not null; container = container.Container)
        {
            if (container is INPCContainer found)
                return found;
            if (container is BaseSegment { NPCContainer: INPCContainer people } && people.IsAlive())
                return people;
        }
        return null;
    }

    public virtual void RegisterNPC(MonoEntity npc, bool enable)
    {
        _npcs ??= [];
        if (!enable)
            _npcs.Remove(npc);
        else if (!_npcs.Contains(npc))
            _npcs.Add(npc);
    }

    public virtual (Vector3 Position, Quaternion Rotation) GetNPCGoal(MonoEntity npc) =>
        (Transform.Position + Transform.Right * (_npcs?.IndexOf(npc) ?? 0), Transform.Rotation);

    public virtual void RegisterEntity(MonoEntity entity, bool enable) { }

    public virtual bool ContainsNPC(MonoEntity npc) => _npcs?.Contains(npc) == true;
}
