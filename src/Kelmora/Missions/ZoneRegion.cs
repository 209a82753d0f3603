/*
 * Registers itself with the World above it while enabled and deregisters when disabled; the base
 * answers are neutral (not activated, farthest possible distance, empty notifications), so a
 * subclass overrides what its zone needs.
 */
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A part of the land with a life of its own.</summary>
[StandIn]
public class ZoneRegion : Component, IPolygonEnterable
{
    public bool IsEntered { get; set; }

    public virtual bool IsActivated => false;

    public virtual float GetSignedDistanceSquaredTo(Vector3 wpos) => float.MaxValue;

    public virtual void ShowEnterNotification() { }

    public virtual void NotifyEntered(Squad squad, bool entered) { }

    protected override void OnEnable() => GetAbove<World>()?.RegisterZone(this, true);
    protected override void OnDisable() => GetAbove<World>()?.RegisterZone(this, false);
}
