/*
 * Refreshes the level, price and progress texts in each frame, and passes levelling up and selling
 * on to the UIBuildingPanel above. That panel's prices also decide what is visible: a button
 * appears only while its price exists, and the layout makes room as soon as one of the two does.
 */
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The part of a building panel with the prices for the next level and for selling.</summary>
public class UIBuildingCommon : Component
{
    private const string WithButtons = "Buttons";
    private const string WithoutButtons = "Normal";

    /// <summary>The texts "CLevel", "NLevel", "LvlCost" and "Progress".</summary>
    public DynamicText DynamicText = new();

    public Button? LevelUpButton;
    public Button? SellButton;

    /// <summary>The layouts "Buttons", with room for the buttons, and "Normal", with room for the texts.</summary>
    public UILayoutCapture? LayoutCapture;

    /// <summary>
    /// The layout applied last. Null at first, so the first full pass applies one in either case.
    /// </summary>
    private string? _layout;

    public UIBuildingPanel? PanelUI { get; private set; }

    public void LevelUp()
    {
        PanelUI?.PerformLevelUp();
        if (LevelUpButton is not null)
            UIBuildingPanel.ShowPulse(PanelUI?.PlayUI, LevelUpButton.RectTransform, stays: false).Forget();
    }

    public void SellBuilding() => PanelUI?.SellItem();

    protected override void OnCreate() => PanelUI = GetAbove<UIBuildingPanel>();

    protected override void OnFrame()
    {
        // Without a living entity the texts and buttons stay as they were.
        if (PanelUI is not { Component: { } entity } panel || !entity.IsAlive())
            return;
        var price = panel.GetLevelUpPrice();
        if (LevelUpButton is not null)
            LevelUpButton.SceneObject.Active = !price.IsNone;
        if (entity is IEntityLevelable levelable)
        {
            // Levels count from 0 but are shown from 1: an entity at Level 0 reads 1 now and 2
            // next.
            DynamicText.SetDynamic("CLevel", levelable.Level + 1, NumberFormat.Clicker);
            DynamicText.SetDynamic("NLevel", levelable.Level + 2, NumberFormat.Clicker);
            DynamicText.SetDynamic("LvlCost", price);
        }
        if (entity is IEntityConstructable site)
            DynamicText.SetDynamic("Progress", site.Construction.BuildProgress, NumberFormat.Percent);
        var canSell = !panel.GetSellPrice().IsNone;
        if (SellButton is not null)
            SellButton.SceneObject.Active = canSell;
        DynamicText.Push();

        var wanted = !price.IsNone || canSell ? WithButtons : WithoutButtons;
        // Applies the layout only when it changes, not in each frame.
        if (wanted == _layout)
            return;
        _layout = wanted;
        LayoutCapture?.Apply(wanted, 1);
    }
}
