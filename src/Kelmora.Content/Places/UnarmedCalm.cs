using Kelmora.Bases;

namespace Kelmora.Content.Places;

/// <summary>
/// Keeps the horde away from a base until its first turret stands, because the player couldn't defend it before.
/// </summary>
internal sealed class UnarmedCalm : SystemBase
{
    private readonly HashSet<BaseSegment> _calm = [];

    public override void Initialise(World world) => Look();

    protected override void OnUpdate(in WorldTime time) => Look();

    private void Look()
    {
        var bases = World?.BaseSegmentSystem?.BaseSegments;
        for (var i = 0; i < bases?.Count; i++)
            SetCalm(bases[i], bases[i] is { Level: <= 0, IsHostile: false } segment && segment.GetMaxTurretLevel(poweredOnly: false) < 0);
    }

    private void SetCalm(BaseSegment segment, bool isCalm)
    {
        if (isCalm ? !_calm.Add(segment) : !_calm.Remove(segment))
            return;
        segment.Configuration.IsZombieTarget = !isCalm;
        segment.BaseDirector?.RegisterDisable(isCalm);
    }
}
