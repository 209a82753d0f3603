using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>Shows a card for each challenge.</summary>
public sealed class UIChallenges : UIPlayComponent
{
    public UIChallengeItem? ItemTemplate;

    private UIItemBinding<Challenge, UIChallengeItem>? _items;

    protected override void OnAfterFrame()
    {
        if (ItemTemplate is not null && World?.ChallengeSystem is { } system)
            (_items ??= new(ItemTemplate)).UpdateWithSource(system.Challenges);
    }
}
