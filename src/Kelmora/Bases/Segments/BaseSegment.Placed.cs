using Kelmora.Foundation;

namespace Kelmora.Bases;

// The record of buildings that stand outside of slots. Each has a scope named by its kind's file id, with its place after its own
// data.
public sealed partial class BaseSegment
{
    private const string PoseScope = "Pose";

    private void SerializePlaced(JBScope scope)
    {
        if (scope.IsWriting)
            WritePlaced(scope);
        else
            ReadPlaced(scope);
    }

    private void WritePlaced(JBScope scope)
    {
        foreach (var building in Structures)
        {
            if (!IsPlaced(building))
                continue;
            if (building.Type is not { } type)
            {
                Log.Error($"Structure {building.Name} has null type!", building);
                continue;
            }
            if (!FileIdExt.IsValidId(type.FileId))
                continue;
            using var child = scope.CreateScope(type.FileId);
            (building as ISerializable)?.Serialize(child);
            var (place, turn) = building.Home;
            using var pose = child.CreateScope(PoseScope);
            pose.SerializeMQ(ref place);
            pose.SerializeYaw(ref turn);
        }
        using var end = scope.CreateScope(null);
    }

    private void ReadPlaced(JBScope scope)
    {
        // Buildings that come with the scene each take one record of their kind. Buildings that the player placed are created
        // anew.
        List<EBuilding> present = [], placed = [];
        foreach (var building in Structures)
            if (building.BuildArea is not null)
                placed.Add(building);
            else if (IsPlaced(building) && FileIdExt.IsValidId(building.Type?.FileId))
                present.Add(building);
        foreach (var building in placed)
            building.DestroySelf();
        while (true)
        {
            using var child = scope.ReadScope(null);
            if (string.IsNullOrEmpty(child.Name))
                return;
            try { ReadPlaced(child, present); }
            catch (Exception error) { Log.Exception(error, this); }
        }
    }

    private void ReadPlaced(JBScope scope, List<EBuilding> present)
    {
        var index = present.FindIndex(building => building.Type!.FileId == scope.Name);
        if (index >= 0)
        {
            var known = present[index];
            present.RemoveAt(index);
            (known as ISerializable)?.Serialize(scope);
            return;
        }
        if (World?.Play?.AllStructures?.FindByFileId(scope.Name) is not { } template)
        {
            Log.Error($"Failed to find base {scope.Name}", this);
            return;
        }
        var building = MonoEntityExt.CreateUncontainedDisabled(template, Transform, Transform);
        building.SceneObject.Active = true;
        // Reading what the building holds needs the world, which this container provides.
        building.SetContainer(new Doorstep(World));
        (building as ISerializable)?.Serialize(scope);
        using (var pose = scope.CreateScope(PoseScope))
            if (pose.IsValid)
                pose.Serialize(building.Transform);
        if (building is EBuildingConstruction site)
        {
            // The kind of building no longer exists in the game.
            if (site.Instance is not { } unfinished)
            {
                site.DestroySelf();
                return;
            }
            unfinished.Transform.Position = site.Transform.Position;
            unfinished.Transform.Rotation = site.Transform.Rotation;
        }
        building.SetContainer(FindGround(building.Position) ?? (IEntityContainer)this);
    }

    private static bool IsPlaced(EBuilding building) =>
        building.IsAlive() && !FileIdExt.IsValidId(building.FileId) && building.Slot is null && building is not ERaisedBuilding;

    /// <summary>
    /// Holds a building until its place has been read: the building knows the world, but is not registered there.
    /// </summary>
    private sealed record Doorstep(World? World) : IEntityContainer
    {
        public IEntityContainer? Container => null;
        public bool IsRegistered => false;
        public void RegisterEntity(MonoEntity entity, bool enable) { }
    }

    /// <summary>The free ground at a place, whether it is open or closed. Its planks reach a little beyond its outline.</summary>
    public BaseBuildArea? FindGround(Vector3 place)
    {
        List<BaseBuildArea> areas = [];
        GetBelow(areas);
        return areas.Find(area => area.GetSignedDistanceSquaredTo(place) < 1);
    }
}
