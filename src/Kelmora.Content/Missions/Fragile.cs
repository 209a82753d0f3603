using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>
/// Something that the hero carries, and that breaks when he is struck too often. A script repairs it by resetting it.
/// </summary>
internal sealed class Fragile : ActivatableEntity
{
    /// <summary>How much health the hero may lose while he carries it, as a share of his full health.</summary>
    public float Bears = 0.5f;

    private int _lastHitPoints;
    private float _lost;

    /// <summary>Also forgets the health that the hero has lost before.</summary>
    public override void SetActivated(bool activated)
    {
        _lost = 0;
        base.SetActivated(activated);
    }

    protected override void OnFrame()
    {
        if (World?.Soldier is not { } hero)
            return;
        var lost = _lastHitPoints - hero.HitPoints;
        _lastHitPoints = hero.HitPoints;
        if (IsActivated || lost <= 0)
            return;
        _lost += lost;
        if (_lost > hero.MaxHitPoints * Bears)
            SetActivated(true);
    }
}
