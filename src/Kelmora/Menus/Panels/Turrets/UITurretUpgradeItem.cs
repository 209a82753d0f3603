using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>A value of a turret, with a notch for each of its levels.</summary>
public class UITurretUpgradeItem : Component, IUIItem<int>
{
    /// <summary>Shows "Name", "Level" and "Capacity".</summary>
    public DynamicText DynamicText = new();

    public Toggle? NotchPrefab;

    private readonly List<Toggle> notches = [];

    public readonly record struct UpgradeState(string Name, int Capacity, int Current);

    public UITurretUpgrade? UpgradeUI { get; private set; }

    /// <summary>Its place in the table of values.</summary>
    public int Item { get; private set; }

    public void Initialise(int item)
    {
        Item = item;
        SceneObject.Active = true;
    }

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
        while (NotchPrefab is not null && notches.Count < capacity)
            notches.Add(Template.Instantiate(NotchPrefab, NotchPrefab.Transform.Parent?.SceneObject, active: true));
        while (notches.Count > capacity)
        {
            notches[^1].SceneObject.Destroy();
            notches.RemoveAt(notches.Count - 1);
        }
        for (var i = 0; i < notches.Count; i++)
            notches[i].SetWithoutEvent(i < current);
    }

    protected override void OnCreate()
    {
        UpgradeUI = GetAbove<UITurretUpgrade>();
        if (NotchPrefab is not null)
            NotchPrefab.SceneObject.Active = false;
    }
}
