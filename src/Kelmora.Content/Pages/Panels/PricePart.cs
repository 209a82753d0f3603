using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Prices on buttons, in the colours that tell whether they can be paid.</summary>
internal static class PricePart
{
    private const float SignSize = 32;

    /// <summary>Adds a button whose colour shows the state of its price. The caller adds what stands on it.</summary>
    public static UICostButton AddCostButton(this SceneObject parent, string name, out Button button)
    {
        var plate = parent.AddPanel(name, Style.Accent);
        button = plate.SceneObject.Add<Button>();
        return (UICostButton)plate.SceneObject.Add(new UICostButton { BackgroundGraphic = plate, BGState = States.CostFace, AdvertState = States.AdvertFace });
    }

    /// <summary>Adds an icon and an amount in the middle of a button.</summary>
    public static UIResourceDisplay AddPrice(this SceneObject button)
    {
        var (icon, amount) = button.AddPrice("{{Amount}}");
        return icon.Transform.Parent!.SceneObject.Add(new UIResourceDisplay
        {
            Type = UIResourceDisplay.Types.Cost, Colours = States.Price, Icon = icon,
            DynamicText = new(amount)
        });
    }

    public static (Image Icon, Text Amount) AddPrice(this SceneObject button, string text)
    {
        var row = button.AddRow("Price", 12).Fill(12, 0, 12);
        row.Alignment = new(0.5f);
        row.FillsAcross = false;
        return (row.SceneObject.AddIcon(null).Sized(SignSize, SignSize), row.SceneObject.AddName(text));
    }
}
