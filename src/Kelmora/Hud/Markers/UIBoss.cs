/*
 * Reads the boss of the current battle each frame, switches plate and title only when that boss
 * changes, and updates the health bar while there is one.
 */
using Kelmora.Engine.Interface;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>The name and the health of a wave's boss.</summary>
public sealed class UIBoss : UIPlayComponent
{
    public UIBattle? Battle;
    public SceneObject? Plate;
    public Text? Title;
    public Slider? Health;

    private EBoss? _shown;

    protected override void OnFrame()
    {
        // A dead boss counts as null, which hides the plate below.
        var boss = Battle?.Instance?.Boss is { IsDead: false } one && one.IsAlive() ? one : null;
        if (!ReferenceEquals(boss, _shown))
        {
            _shown = boss;
            if (Plate is not null)
                Plate.Active = boss is not null;
            if (Title is not null && boss is not null)
                Title.Value = boss.SceneObject.Name;
        }
        // The cast keeps the fraction: 30 of 120 hit points gives 0.25.
        if (boss is not null && Health is not null)
            Health.Value = (float)boss.HitPoints / boss.MaxHitPoints;
    }
}
