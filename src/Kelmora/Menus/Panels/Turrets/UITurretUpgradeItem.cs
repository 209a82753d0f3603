/*
 * Shows the level of one turret value as text and as a line of toggles. The panel above it owns
 * the data: UpdateData fetches the state from there, and LevelUp sends the request there and then
 * reads the result back. OnCreate has to find that panel first, as UpdateData does nothing without
 * it.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A row for one value of a turret, with a notch for each level of the value.</summary>
public class UITurretUpgradeItem : Component, IUIItem<int>
{
    /// <summary>The texts "Name", "Level" and "Capacity".</summary>
    public DynamicText DynamicText = new();

    public Toggle? NotchPrefab;

    private readonly List<Toggle> _notches = [];

    public readonly record struct UpgradeState(string Name, int Capacity, int Current);

    public UITurretUpgrade? UpgradeUI { get; private set; }

    /// <summary>The index in the list of values.</summary>
    public int Item { get; private set; }

    public void Initialise(int item)
    {
        Item = item;
        SceneObject.Active = true;
    }

    /// <summary>
    /// Updates the row even when the upgrade was refused; the panel shows the message for that.
    /// </summary>
    public void LevelUp()
    {
        UpgradeUI?.BeginUpgrade(this);
        UpdateData();
    }

    public void UpdateData()
    {
        if (UpgradeUI is null)
            return;
        var (name, capacity, current) = UpgradeUI.GetUpgradeState(this);
        DynamicText.SetDynamic("Name", name);
        DynamicText.SetDynamic("Level", current, NumberFormat.Clicker);
        DynamicText.SetDynamic("Capacity", capacity, NumberFormat.Clicker);
        DynamicText.Push();
        // This loop and the next bring the number of notches to the capacity, so existing ones are
        // reused when a row shows another turret.
        while (NotchPrefab is not null && _notches.Count < capacity)
            _notches.Add(Template.Instantiate(NotchPrefab, NotchPrefab.Transform.Parent?.SceneObject, active: true));
        while (_notches.Count > capacity)
        {
            _notches[^1].SceneObject.Destroy();
            _notches.RemoveAt(_notches.Count - 1);
        }
        // At level 3 of 5, notches 0 to 2 are on. They are set without an event, so that showing a
        // level doesn't act like a click.
        for (var i = 0; i < _notches.Count; i++)
            _notches[i].SetWithoutEvent(i < current);
    }

    protected override void OnCreate()
    {
        UpgradeUI = GetAbove<UITurretUpgrade>();
        // The prefab serves only as a template; its copies are made active under the same parent.
        if (NotchPrefab is not null)
            NotchPrefab.SceneObject.Active = false;
    }
}
