namespace Kelmora.Bases;

// Repairs the fences and beacons of lit bases, as soon as they are no longer attacked.
public sealed partial class BaseSegmentSystem
{
    private const float Quiet = 4;
    private const float PointInterval = 1;
    private const int FencePoints = 5;

    protected override void OnUpdate(in WorldTime time)
    {
        if (time.GetTicks(PointInterval, 0) is not (> 0 and var points))
            return;
        for (var i = 0; i < _active.Count; i++)
        {
            foreach (var fence in _active[i].Fences)
                Mend(fence.Construction, points * FencePoints);
            // During a wave the player has to defend the beacon. Later, it is repaired only after a longer quiet time, because
            // its light draws sleepers.
            foreach (var beacon in _active[i].Activators)
                if (beacon.Construction is { TimeSinceBlow: > EBaseActivator.QuietSeconds and < float.MaxValue } thing && !_active[i].IsInBattle)
                {
                    // Without a turret, a fallen beacon is built up to half of its points. Sleepers strike down what is built of it, and go
                    // home. Around one of which nothing is built, they would gather by the hundred.
                    var canFinish = !beacon.HasFallen || _active[i].GetTurretCount(-1, poweredOnly: true) > 0;
                    Mend(thing, canFinish ? points : Math.Clamp(thing.TotalBuildPoints / 2 - thing.BuildPoints, 0, points));
                }
        }
    }

    private static void Mend(StructureConstruction thing, int points)
    {
        if (thing.RequiresConstruction && thing.TimeSinceBlow > Quiet)
            thing.DeltaBuildPoints(points);
    }
}
