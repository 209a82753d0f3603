using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Lists the quests. None of them can be done, which a message tells the player.</summary>
public class UIQuests : UIMPTab
{
    public Quest[] Quests = [];
    public UIQuestItem? QuestTemplate;

    private UIItemBinding<Quest, UIQuestItem>? _items;

    public override void Activate()
    {
        base.Activate();
        if (QuestTemplate is not null)
            (_items ??= new(QuestTemplate)).UpdateWithSource(Quests);
    }

    public virtual void BeginQuest(UIQuestItem item)
    {
        Log.Message($"Doing quest {item.Item}");
        PlayUI?.ShowMessage(item.Item.Name, "Its papers lie at the bottom of the sea.");
    }
}
