using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>A row for one kind of things to find. It grows for a moment when the player has found another one.</summary>
public sealed class UIActivatableItem : Component, IUIItem<ActivatableDisplayCollection>, UIToolTip.IToolTipTarget
{
    private const float PopDuration = 2;
    private const float PopSpeed = 10;
    private const float PopSize = 0.3f;

    // The seconds until the row has reached its full size, where it rests for a second.
    private const float Grown = MathF.PI / 20;

    private static readonly Color CompleteColour = new(0.8f, 1, 0.5f);

    /// <summary>The texts "Name", "CVal" (found) and "TVal" (total).</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    public ActivatableDisplayCollection Item { get; private set; } = null!;

    public void Initialise(ActivatableDisplayCollection item)
    {
        Item = item;
        SceneObject.Active = true;
        if (Icon is not null)
            Icon.Sprite = item.Display.Icon;
        DynamicText.SetDynamic("Name", item.Display.Name);
        DynamicText.Push();
    }

    protected override void OnAfterFrame()
    {
        var found = DynamicText.GetDynamic("CVal");
        found.SetValue(Item.Progress, NumberFormat.Clicker);
        found.SetColor(Item.IsComplete ? CompleteColour : Color.White, perserveAlpha: false);
        DynamicText.SetDynamic("TVal", Item.Total, NumberFormat.Clicker);
        DynamicText.Push();
        Transform.LocalScale = new(GetScale(Item.TimeSinceProgress));
    }

    /// <summary>Called when the player clicks the row. Journals that he has found open in the list on the map.</summary>
    public void Open()
    {
        if (Item is LoreDisplayCollection)
            UIPlay.Instance?.ShowJournals();
    }

    public UIToolTip.ToolTipData GetToolTipData() => new(Item.Display.Name, Item.Remaining switch
    {
        <= 0 => "All are found.",
        1 => "One more lies somewhere in the land.",
        var more => $"{more} more lie somewhere in the land.",
    }, Item.Display.Icon);

    public static float GetScale(float time)
    {
        if (time >= PopDuration)
            return 1;
        time = time <= Grown ? time : MathF.Max(time - 1, Grown);
        return time <= 1 ? 1 + PopSize * MathF.Sin(PopSpeed * time) * (1 - time) : 1;
    }
}
