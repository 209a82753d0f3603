using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>A row with what one base earned while the game was closed.</summary>
public sealed class DLG_IdleIncomeItem : Component, IUIItem<BaseSegment>, UIToolTip.IToolTipTarget
{
    public Image? Icon;

    /// <summary>The texts "Name", "RStd" and "RPrem".</summary>
    public DynamicText DynamicText = new();

    /// <summary>
    /// Explains the income of the base. "{{Time}}" is replaced by how long the base earns while the game is closed.
    /// </summary>
    public string Reason = "";

    public DLG_IdleIncome? IdleIncomeUI => GetAbove<DLG_IdleIncome>();
    public IdleIncomeSet? IncomeSet => IdleIncomeUI?.IncomeSet;

    public BaseSegment Item { get; private set; } = null!;
    public IdleIncomeSet.IdleIncome? Income { get; private set; }

    public void Initialise(BaseSegment item)
    {
        Item = item;
        if (Icon is not null && item.Configuration.Icon is { } icon)
            Icon.Sprite = icon;
        DynamicText.SetDynamic("Name", item.Configuration.Name ?? item.Name);
        SceneObject.Active = true;
    }

    public UIToolTip.ToolTipData GetToolTipData()
    {
        var time = TimeSpan.FromMinutes(Item.StoreContext?.State.IdleIncomeDurationMin ?? 0);
        return new(Item.Configuration.Name, Reason.Replace("{{Time}}", TextExt.StringifyTime(time, TextExt.TimeFormat.TinyMinutesPlus)),
            Item.Configuration.Icon);
    }

    /// <summary>Sets the income of the base; null when it earned nothing.</summary>
    public void SetIncome(IdleIncomeSet.IdleIncome? income)
    {
        Income = income;
        DynamicText.SetDynamic("RStd", income?.StandardIncome ?? 0, NumberFormat.Clicker);
        DynamicText.SetDynamic("RPrem", income?.PremiumIncome ?? 0, NumberFormat.Clicker);
        DynamicText.GetDynamic("RPrem").SetEnabledGO(income is { PremiumIncome: > 0 });
        DynamicText.Push();
    }
}
