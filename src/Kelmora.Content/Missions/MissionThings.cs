using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>Finds the bases, the people and the things in the world that missions need.</summary>
internal sealed class MissionThings(World world)
{
    /// <summary>The big wheel of the fair.</summary>
    public required SpinOnAxis BigWheel { get; init; }

    public BaseSegment Base(string id) => Find<BaseSegment>(segment => segment.FileId == id, id);
    public EAINPC Person(string id) => Find<EAINPC>(person => person.FileId == id, id);
    public ESoldier Soldier(string name) => Find<ESoldier>(soldier => soldier.SceneObject.Name == name, name);
    public TransformCollection Points(string name) => Find<TransformCollection>(points => points.SceneObject.Name == name, name);

    public EVehicle Vehicle(string id) => Find<EVehicle>(vehicle => vehicle.FileId == id, id);

    public ActivatableEntity Found(string name) => Find<ActivatableEntity>(thing => thing.SceneObject.Name == name, name);
    public EAnswering Answering(string name) => Find<EAnswering>(thing => thing.SceneObject.Name == name, name);
    public EInteractToActivate Lever(string name) => Find<EInteractToActivate>(lever => lever.SceneObject.Name == name, name);

    private T Find<T>(Predicate<T> isMeant, string name) where T : Component
    {
        var all = new List<T>();
        world.GetBelow(all, includeOff: true);
        return all.Find(isMeant) ?? throw new InvalidOperationException($"A mission needs {name}, and there is no such {typeof(T).Name}.");
    }
}
