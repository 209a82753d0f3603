/*
 * Compares, in each frame, who stands in the box with who stood there before, and raises OnEnter
 * for newcomers. The list _inside carries that knowledge from frame to frame.
 */
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A box that notices soldiers who come in.</summary>
public sealed class TriggerVolume : Component
{
    public Vector3 Centre;
    public Vector3 Size = Vector3.One;

    private readonly List<ESoldier> _inside = [];
    private World? _world;

    public event Action<ESoldier>? OnEnter;

    protected override void OnEnable() => _world = GetAbove<World>();
    /// <summary>
    /// Soldiers who still stand in the box when it is enabled again count as newcomers.
    /// </summary>
    protected override void OnDisable() => _inside.Clear();

    protected override void OnFrame()
    {
        if (_world?.Squad is not { } squad)
            return;
        for (var i = 0; i < squad.Soldiers.Count; i++)
        {
            var soldier = squad.Soldiers[i];
            var isInside = soldier.IsAlive() && Contains(soldier.Position);
            if (isInside == _inside.Contains(soldier))
                continue;
            if (isInside)
                _inside.Add(soldier);
            else
                _inside.Remove(soldier);
            if (isInside)
                OnEnter?.Invoke(soldier);
        }
    }

    private bool Contains(Vector3 position)
    {
        // Doubling the distance from the centre saves halving Size. With Size.X = 1, an offset of
        // 0.5 gives 1 and is inside; 0.6 gives 1.2 and is outside.
        var way = Vector3.Abs(Transform.PointToLocal(position) - Centre) * 2;
        return way.X <= Size.X && way.Y <= Size.Y && way.Z <= Size.Z;
    }
}
