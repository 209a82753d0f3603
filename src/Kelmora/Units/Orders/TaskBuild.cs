using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>The order to build or repair a building.</summary>
public class TaskBuild(StructureConstruction? target) : Task, ITaskLocation
{
    private const int PointsPerSecond = 20;
    private const float ReachSqr = 0.1f;
    private const float HeightWeight = 0.1f;
    private const float Near = 2;
    private const float ElbowRoom = 1.5f;

    public StructureConstruction? Target { get; } = target;

    public Vector3 Location => Target?.Owner is { } owner && owner.IsAlive() ? owner.Position : default;
    public bool EnableCameraOffset => true;

    public override float GetTaskScore(MonoEntity? source) => State == States.Ready && Target is { RequiresConstruction: true } ? 1 : 0;

    public override bool GetIsEclipsed(Task newer) =>
        base.GetIsEclipsed(newer) || newer is TaskBuild other && ReferenceEquals(other.Target, Target);

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (Target is null || State != States.Ready)
            return;
        // Cancelled at once: otherwise the squad would walk into the turrets' fire only to be refused there.
        if (Target.Owner is { } owner and IEntityStructureState { IsHostile: true })
        {
            Cancel();
            Game.Instance?.PlayUI?.ShowRefusal("This base is hostile, you need to defeat its defenses.", owner.Transform);
            return;
        }
        var slot = Target.GetSlot();
        target.SetSlot(slot);
        var place = slot?.Position ?? Target.GetNearestBuildPoint(GetStart(source));
        target.SetLocation(place);
        var height = HeightWeight * (place.Y - source.Position.Y);
        if (Ground.DistanceSqr(place, source.Position) + height * height > ReachSqr
            || slot is not null && !(slot.Contains(source) && slot.IsPositioned(source)))
            return;
        Target.NotifyWork();
        if (Target.GetIsInBuildableState())
        {
            Target.DeltaBuildPoints(MonoEntity.GetRateTicks(Clock.Now - Clock.FrameTime, Clock.Now, PointsPerSecond, 0));
        }
        else
        {
            Target.SetBuildableState(true);
        }
    }

    /// <summary>
    /// Where the search for a place to build begins: beside the first unit at work if it is near, so that two don't stand in one spot.
    /// </summary>
    private Vector3 GetStart(MonoEntity source)
    {
        if (Sources is not [var first, ..] || ReferenceEquals(first, source) || Ground.DistanceSqr(first.Position, source.Position) > Near * Near)
            return source.Position;
        var way = first.Position - Location;
        var aside = new Vector3(way.Z, 0, -way.X).Unit() * ElbowRoom;
        return first.Position + (Vector3.Dot(source.Position - first.Position, aside) < 0 ? -aside : aside);
    }
}
