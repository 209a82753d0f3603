/*
 * Tints a background and a content graphic in each frame by whether the card's tier can be paid
 * for and is available. It reads the ItemState that the card last stored, and works out no state
 * of its own.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>Colours a button by the state of the card that it is on.</summary>
public sealed class UIStoreButton : Component
{
    public UIStoreItem? Item;
    public ColourSet? BackgroundColours;
    public Graphic? Background;
    public ColourSet? ContentColours;
    public Graphic? Content;

    protected override void OnCreate() => Item ??= GetAbove<UIStoreItem>();

    protected override void OnFrame()
    {
        if (Item is null)
            return;
        Colour(Background, BackgroundColours);
        Colour(Content, ContentColours);
    }

    private void Colour(Graphic? graphic, ColourSet? colours)
    {
        if (graphic is not null && colours is not null)
            graphic.Color = colours.GetColor(Item!.ItemState.IsAffordable, Item.ItemState.IsAvailable);
    }
}
