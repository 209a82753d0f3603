using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The card of one challenge: its present tier and the progress.</summary>
public sealed class UIChallengeItem : Component, IUIItem<Challenge>, UIToolTip.IToolTipTarget
{
    /// <summary>
    /// The texts "Name", "Description", "Counted" (the description with the progress), and "CTier" of "TTier", the part that is
    /// done.
    /// </summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    /// <summary>Coloured by the state: complete, begun, or not begun.</summary>
    public Graphic[] ColorItems = [];

    /// <summary>
    /// Grey until the challenge is complete. The red value of their colour tells the material how grey they are.
    /// </summary>
    public Graphic[] GrayscaleItems = [];

    public Slider? SLDProgress;
    public ColourSet Colours = new();

    private int _shownTier = -1;
    private int _shownProgress = -1;

    public Challenge Item { get; private set; } = null!;

    public void Initialise(Challenge item)
    {
        Item = item;
        SceneObject.Active = true;
    }

    public UIToolTip.ToolTipData GetToolTipData() => new(Item.Display.Name, Item.DescribeNextTier(), Item.Display.Icon);

    protected override void OnEnable()
    {
        if (Item is not null)
            SetValues();
    }

    protected override void OnAfterFrame()
    {
        if (Item is not { } challenge)
            return;
        if (_shownTier != challenge.CurrentTask || _shownProgress != challenge.Progress.Progress)
            SetValues();
        var grey = challenge.IsComplete ? Color.White : new Color(0, 1, 1);
        foreach (var graphic in GrayscaleItems)
            graphic.Color = grey;
        var color = Colours.GetColor(challenge.IsComplete, challenge.IsStarted);
        foreach (var graphic in ColorItems)
            graphic.Color = color;
        // The same share as in the texts.
        SLDProgress?.Value = challenge.IsComplete || challenge.Progress.Capacity <= 0 ? 1 : (float)challenge.Progress.Progress / challenge.Progress.Capacity;
    }

    private void SetValues()
    {
        _shownTier = Item.CurrentTask;
        _shownProgress = Item.Progress.Progress;
        var display = Item.GenerateDisplayForTier(_shownTier);
        var (done, all) = Item.Tiers.Length == 1 ? (_shownProgress, Item.Tiers[0].Count) : (_shownTier, Item.Tiers.Length);
        DynamicText.SetDynamic("Name", display.Name);
        DynamicText.SetDynamic("Description", display.Description);
        DynamicText.SetDynamic("Counted", Item.IsComplete ? display.Description : Item.DescribeProgress());
        DynamicText.SetDynamic("CTier", done, NumberFormat.Clicker);
        DynamicText.SetDynamic("TTier", all, NumberFormat.Clicker);
        DynamicText.Push();
        Icon?.Sprite = display.Icon ?? Item.Display.Icon;
    }
}
