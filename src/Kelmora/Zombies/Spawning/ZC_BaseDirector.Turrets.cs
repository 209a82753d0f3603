/*
 * Compares the segment's structures with the known turrets in each frame that reaches the
 * scheduling, and sums their damage when the set has changed. GetInterval turns _totalDPM into the
 * pace of attackers: at a powered base 120 gives 4 / 1.8, about 2.2 seconds, unless MaxInterval is
 * shorter.
 */
using Kelmora.Bases;

namespace Kelmora.Zombies;

// The turrets of the base draw attackers.
public partial class ZC_BaseDirector
{
    private readonly Dictionary<int, RegisteredTurret> _turrets = [];
    /// <summary>
    /// Empty between updates; meanwhile it holds the known ids not yet met in the segment.
    /// </summary>
    private readonly HashSet<int> _turretPool = [];
    private bool _isDirty;
    private float _totalDPM;

    /// <summary>Notes that a turret was added or removed; all are counted anew in the next frame.</summary>
    public void RegisterTurret(int id, bool enable) => _isDirty = true;

    private void UpdateRegisteredTurrets()
    {
        foreach (var id in _turrets.Keys)
            _turretPool.Add(id);
        for (var i = 0; i < Segment!.Structures.Count; i++)
        {
            if (Segment.Structures[i] is not ETurret turret)
                continue;
            var id = turret.InstanceId;
            if (!_turretPool.Remove(id))
                _isDirty = true;
            _turrets[id] = new RegisteredTurret(id, turret.GetLevelConfiguration().EnemyDrawDPM);
        }
        // Ids still in the pool belong to turrets that have left the segment.
        _isDirty |= _turretPool.Count > 0;
        foreach (var id in _turretPool)
            _turrets.Remove(id);
        _turretPool.Clear();
        if (!_isDirty)
            return;
        _isDirty = false;
        _totalDPM = 0;
        foreach (var turret in _turrets.Values)
            _totalDPM += turret.DamagePerMinute;
    }
}
