using Kelmora.Foundation;

namespace Kelmora.Bases;

// Buildings that stand freely. Each has a scope of its kind's file id, with its place behind its own record.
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
        // What the scene brought along; each takes one record of its kind. What the player placed comes anew.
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
        // What it holds is made by what the world knows.
        building.SetContainer(new Doorstep(World));
        (building as ISerializable)?.Serialize(scope);
        using (var pose = scope.CreateScope(PoseScope))
            if (pose.IsValid)
                pose.Serialize(building.Transform);
        if (building is EBuildingConstruction site)
        {
            // Its kind is gone from the game.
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

    /// <summary>Holds a building until it has its place: it knows the world, and nobody there knows it.</summary>
    private sealed record Doorstep(World? World) : IEntityContainer
    {
        public IEntityContainer? Container => null;
        public bool IsRegistered => false;
        public void RegisterEntity(MonoEntity entity, bool enable) { }
    }

    /// <summary>The free ground at a place, open or not.</summary>
    public BaseBuildArea? FindGround(Vector3 place)
    {
        List<BaseBuildArea> areas = [];
        GetBelow(areas);
        return areas.Find(area => area.GetContains(place));
    }
}
