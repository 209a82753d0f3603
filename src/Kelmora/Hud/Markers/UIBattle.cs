using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The wave that is fought, and how many are left. The missions make room for it.</summary>
public sealed class UIBattle : UIPlayComponent
{
    /// <summary>Shows "Wave" and "Zombies".</summary>
    public DynamicText DynamicText = new();

    public UIMissionsList? DisableOnEnable;

    public BattleSystem.Instance? Instance { get; private set; }

    public void Begin(BattleSystem.Instance battle)
    {
        Instance = battle;
        SceneObject.Active = true;
    }

    /// <summary>Another base may still fight: then its wave is shown.</summary>
    public void End(BattleSystem.Instance battle)
    {
        if (!ReferenceEquals(Instance, battle))
            return;
        Instance = World?.BattleSystem?.FindBattleWithNoResult();
        SceneObject.Active = Instance is not null;
    }

    protected override void OnEnable() => DisableOnEnable?.RegisterDisable(true);
    protected override void OnDisable() => DisableOnEnable?.RegisterDisable(false);

    protected override void OnFrame()
    {
        if (Instance is { } battle)
        {
            DynamicText.SetDynamic("Wave", battle.Level + 1, NumberFormat.Clicker);
            DynamicText.SetDynamic("Zombies", (World?.BattleSystem?.GetZombieCount(battle) ?? 0) + (battle.Boss.IsAlive() ? 1 : 0), NumberFormat.Clicker);
        }
        DynamicText.Push();
    }
}
