/*
 * Binds the panel to one turret and keeps its texts current until that turret is gone.
 * InitialiseAndShow stores the turret and makes a row for each entry of ETurret.Stats; a row's
 * Item is its index in that list. The rows hold no values of their own: they read them through
 * GetUpgradeState and raise them through BeginUpgrade, both of which use Turret.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The panel of a turret, with a row for each of its values that can be raised.</summary>
public class UITurretUpgrade : UICommandPanel, INamedCmdPanel
{
    /// <summary>The texts "Name", "Level", "Income", "Damage" and "DmgInt".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public UITurretUpgradeItem? ItemPrefab;

    private readonly List<UITurretUpgradeItem> _items = [];

    public ETurret? Turret { get; set; }

    public virtual string? DisplayName => Turret?.Name;

    /// <summary>
    /// A component that isn't a turret becomes null here, which closes the dialog.
    /// </summary>
    public override void InitialiseAndShow(Component? component) => InitialiseAndShow(component as ETurret);

    public void InitialiseAndShow(ETurret? turret)
    {
        // Set before the rows are updated, because they read their values from it.
        Turret = turret;
        if (turret is null)
        {
            CancelDialog();
            return;
        }
        Icon?.Sprite = turret.Type?.Icon;
        if (ItemPrefab is not null)
            UIListItems.RefreshList(_items, 0, ETurret.Stats.Count, ItemPrefab);
        foreach (var item in _items)
            item.UpdateData();
        base.InitialiseAndShow(turret);
    }

    /// <summary>
    /// Without a turret the state has a capacity of 0, so the row removes its notches.
    /// </summary>
    public UITurretUpgradeItem.UpgradeState GetUpgradeState(UITurretUpgradeItem row)
    {
        if (Turret is not { } turret)
            return default;
        var stat = ETurret.Stats[row.Item];
        var meta = stat.GetMeta(turret);
        return new(meta.Name, stat.GetMaxLevel(turret), StatConnection.GetLevelFromValue(stat.CurrentValue(turret), meta));
    }

    /// <summary>
    /// Returns false and shows the message when the level can't be raised, and also when there is
    /// no turret.
    /// </summary>
    public bool BeginUpgrade(UITurretUpgradeItem row)
    {
        if (Turret is { } turret && ETurret.Stats[row.Item].IncreaseLevel(turret, 1))
            return true;
        PlayUI?.ShowMessage("Cannot Level", "Upgrade your base before upgrading this turret");
        return false;
    }

    /// <summary>Closes the panel when its turret was fused or deleted.</summary>
    protected override void OnFrame()
    {
        if (Turret.IsAlive())
        {
            DynamicText.SetDynamic("Name", Turret.Name);
            DynamicText.SetDynamic("Level", Turret.GlobalLevel + 1, NumberFormat.Clicker);
            DynamicText.SetDynamic("Income", Turret.GetIncomePerMinute());
            var (damage, interval) = Turret.GetShot(Turret.GetLevelConfiguration());
            // The bonus of the base is a share on top: 100 damage with a bonus of 0.25 shows 125.
            // Without a base the bonus is 0.
            DynamicText.SetDynamic("Damage", damage * (1 + (Turret.Segment?.GetLevelConfiguration()?.TurretBonusDamage ?? 0)), NumberFormat.ClickerFraction);
            DynamicText.SetDynamic("DmgInt", interval, NumberFormat.Fraction);
            DynamicText.Push();
        }
        else if (IsActive)
        {
            // Only an open panel may do this, because CancelDialog acts on the manager that the
            // panels share.
            CancelDialog();
        }
    }
}
