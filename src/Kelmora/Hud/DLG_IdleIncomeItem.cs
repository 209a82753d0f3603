using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>What one base earned while the game was away.</summary>
[StandIn]
public sealed class DLG_IdleIncomeItem : Component, IUIItem<DLG_IdleIncome.Income>
{
    public Image? Icon;

    /// <summary>Shows "Name", "RStd" and "RPrem".</summary>
    public DynamicText DynamicText = new();

    public DLG_IdleIncome.Income Item { get; private set; }

    public void Initialise(DLG_IdleIncome.Income item)
    {
        Item = item;
        DynamicText.SetDynamic("Name", item.Name);
        DynamicText.SetDynamic("RStd", item.Standard, NumberFormat.Clicker);
        DynamicText.SetDynamic("RPrem", item.Premium, NumberFormat.Clicker);
        DynamicText.Push();
        SceneObject.Active = true;
    }
}
