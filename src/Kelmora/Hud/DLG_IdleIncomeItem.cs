using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>What one base earned while the game was away.</summary>
public sealed class DLG_IdleIncomeItem : Component, IUIItem<BaseSegment>, UIToolTip.IToolTipTarget
{
    public Image? Icon;

    /// <summary>Shows "Name", "RStd" and "RPrem".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Why the base earned so much: "{{Time}}" is how long its people work on alone.</summary>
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

    /// <summary>None for a base that earned nothing.</summary>
    public void SetIncome(IdleIncomeSet.IdleIncome? income)
    {
        Income = income;
        DynamicText.SetDynamic("RStd", income?.StandardIncome ?? 0, NumberFormat.Clicker);
        DynamicText.SetDynamic("RPrem", income?.PremiumIncome ?? 0, NumberFormat.Clicker);
        DynamicText.GetDynamic("RPrem").SetEnabledGO(income is { PremiumIncome: > 0 });
        DynamicText.Push();
    }
}
