using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Is carried, and breaks when the one who carries it is struck too often. A script packs it anew by putting it right.</summary>
internal sealed class Fragile : ActivatableEntity
{
    /// <summary>Health that the hero may lose meanwhile, as a share of all he has.</summary>
    public float Bears = 0.5f;

    private int _lastHitPoints;
    private float _lost;

    /// <summary>What the hero lost before he took it up does not count.</summary>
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
