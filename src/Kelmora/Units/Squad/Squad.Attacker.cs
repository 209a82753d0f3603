using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

// When the squad was last struck, and which turret shoots at it.
public partial class Squad
{
    /// <summary>Seconds without a blow after which a fight is over.</summary>
    private const float FightPause = 3;

    private ETurret? _attacker;
    private TimedEvent _danger;

    /// <summary>The nearest of the hostile turrets that have hit the squad; null when there is none or it has been silenced.</summary>
    public ETurret? Attacker => _attacker.IsAlive() && _attacker is { IsHostile: true, HitPoints: > 0 } ? _attacker : null;

    /// <summary>The plant that has stung the squad last.</summary>
    public GenericTarget Stinger { get; private set; }

    /// <summary>Seconds since an enemy struck at a soldier of the squad, whether that did harm or not.</summary>
    public float GetTimeSinceDanger() => _danger.TimeSinceEvent;

    internal void NotifyHurt(in GenericTarget source)
    {
        var isSameFight = GetTimeSinceDanger() < FightPause;
        _danger.Set();
        if (source.Component is EBloomSporePlant)
            Stinger = source;
        if (source.Component is not ETurret { IsHostile: true } turret)
            return;
        // Of several turrets of one kind, only the first is named in a fight.
        if (Attacker is null && !(isSameFight && ReferenceEquals(_attacker?.Type, turret.Type))
            && Game.Instance?.PlayUI is { ViewMode: UIPlay.ViewModes.Explore } hud)
            hud.ShowNotice(turret.Type?.Name ?? "", "It shoots at whoever comes near.", turret.Type?.Icon, () => turret.IsAlive());
        var place = GetPosition();
        if (Attacker is not { } known || Vector3.DistanceSquared(turret.Position, place) < Vector3.DistanceSquared(known.Position, place))
            _attacker = turret;
    }
}
