/*
 * Fills a card from its quest once, in Initialise, and passes a click on to the UIQuests found
 * above it in the hierarchy.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>One quest in the list of <see cref="UIQuests"/>.</summary>
public class UIQuestItem : Component, IUIItem<Quest>
{
    /// <summary>The texts "Name" and "Level".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;
    public Image? OverlayIcon;

    public UIQuests? QuestsUI { get; private set; }
    public Quest Item { get; private set; } = null!;

    public void Initialise(Quest quest)
    {
        Item = quest;
        SceneObject.Active = true;
        DynamicText.SetDynamic("Name", quest.Name);
        DynamicText.SetDynamic("Level", quest.Level, NumberFormat.Clicker);
        DynamicText.Push();
        Icon?.Sprite = quest.Icon;
    }

    public void BeginQuest() => QuestsUI?.BeginQuest(this);

    /// <summary>
    /// Looked up once, on creation; if there is no UIQuests above, BeginQuest does nothing.
    /// </summary>
    protected override void OnCreate() => QuestsUI = GetAbove<UIQuests>();
}
