using Kelmora.Bases;

namespace Kelmora.Units;

// The turret that shoots at them.
public partial class Squad
{
    private ETurret? _attacker;

    /// <summary>The hostile turret that hit one of them last, until it is silenced.</summary>
    public ETurret? Attacker => _attacker.IsAlive() && _attacker is { IsHostile: true, HitPoints: > 0 } ? _attacker : null;

    internal void NotifyHurt(in GenericTarget source)
    {
        if (source.Component is ETurret { IsHostile: true } turret)
            _attacker = turret;
    }
}
