namespace Kelmora.Missions;

/// <summary>A part of the land with a life of its own.</summary>
[StandIn]
public class ZoneRegion : Component
{
    public virtual bool IsActivated => false;

    protected override void OnEnable() => GetAbove<World>()?.RegisterZone(this, true);
    protected override void OnDisable() => GetAbove<World>()?.RegisterZone(this, false);
}
