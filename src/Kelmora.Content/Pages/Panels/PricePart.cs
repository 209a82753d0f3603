using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Prices on buttons, in the colours that tell whether they can be paid.</summary>
internal static class PricePart
{
    private const float SignSize = 32;

    /// <summary>A button whose face tells the state of its price. What stands on it is for the caller.</summary>
    public static UICostButton AddCostButton(this SceneObject parent, string name, out Button button)
    {
        var plate = parent.AddPanel(name, Style.Accent);
        button = plate.SceneObject.Add<Button>();
        return (UICostButton)plate.SceneObject.Add(new UICostButton { BackgroundGraphic = plate, BGState = States.CostFace, AdvertState = States.AdvertFace });
    }

    /// <summary>Icon and amount in the middle of a button.</summary>
    public static UIResourceDisplay AddPrice(this SceneObject button)
    {
        var place = button.AddRect("Price").Fill();
        var display = new UIResourceDisplay { Type = UIResourceDisplay.Types.Cost, Colours = States.Price, Icon = place.AddSign() };
        display.DynamicText = new(place.AddAmount("{{Amount}}"));
        place.Add(display);
        return display;
    }

    public static Image AddSign(this SceneObject place) => place.AddIcon(null).At(Corner.C, -44, 0, SignSize, SignSize);

    public static Text AddAmount(this SceneObject place, string text)
    {
        var amount = place.AddName(text);
        amount.RectTransform.SetAnchors(new(0.5f, 0), Vector2.One);
        amount.RectTransform.SetOffsets(new(-20, 0), new(-12, 0));
        return amount;
    }
}
