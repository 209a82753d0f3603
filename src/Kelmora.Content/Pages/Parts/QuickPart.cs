/*
 * Builds the hero's quick kit as a UIStoreQSPanel over the store's inventory, limited to abilities
 * that are purchased or maxed. AddCard makes both displays of an item: the one at hand, which
 * fills the panel, and the template for the others, which sits one row higher. A press on a card
 * of the list goes to the item's Purchase, while the toggle works on the item at hand.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The items that the hero can throw, pour out or send up: the one at hand, and the others above it.</summary>
internal static class QuickPart
{
    private const float Width = 216;

    public static UIStoreQSPanel Build(SceneObject row)
    {
        var ground = row.AddPanel("Kit").Sized(Width, -1);
        var button = ground.SceneObject;
        button.Add<SelectionGround>();
        var name = button.AddName("No kit yet", side: Corner.C);
        var panel = button.Add(new UIStoreQSPanel
        {
            StoreType = Play.StoreTypes.Inventory, StoreMask = StoreItems.AbilityMask, Show = UIStorePanel.ShowFlags.Purchased | UIStorePanel.ShowFlags.Maxed,
            Background = ground, BackgroundSet = States.QuickFace, Text = name, TextSet = States.QuickText, Cue = "Choose kit",
            EmptyHint = button.Add(new UIHint
            {
                Title = "Kit", Text = "Fireworks, tea and flares. Click your coins: the harbour kiosk sells them.",
                Icon = Icons.Bag
            }),
        });
        // Hidden at first, so that the panel's own text shows. The toggle below refers to this
        // card, so it has to be made before it.
        panel.SelectedDisplay = AddCard(button.AddRect("At hand").Fill());
        panel.SelectedDisplay.SceneObject.Active = false;
        var card = button.AddPanel("Item").At(Corner.B, 0, Style.TouchHeight + Style.Gap, Width, Style.TouchHeight).SceneObject;
        panel.ItemTemplate = AddCard(card);
        card.Add<Button>().Clicked += panel.ItemTemplate.Purchase;
        panel.Toggleable = button.Add(new UIAbilityToggle { Ability = UIAbilityToggle.Abilities.InvokeAbility, Item = panel.SelectedDisplay });
        return panel;
    }

    private static UIStoreItem AddCard(SceneObject place)
    {
        // The icon ends at 12 + 40 = 52 and the name begins at 60. The count is set against the
        // right edge, 14 from it.
        var item = place.Add(new UIStoreItem { UseFlatIcon = true, EnableToolTip = false, Icon = place.AddIcon(null).At(Corner.L, 12, 0, 40, 40) });
        item.DynamicText = new(place.AddName("{{Name}}", Style.Small).Fill(60, 0, 44), place.AddName("{{Count}}", side: Corner.R).Fill(150, 0, 14));
        return item;
    }
}
