/*
 * Builds the dialog that shows one advert and holds the texts for it. Build lays out the heading,
 * icon and note once, while the advert itself and the small text in the lower right corner are
 * templates that the dialog fills through DynamicText.
 */
using Kelmora.Content.Look;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows an advert of the Tourist Board.</summary>
internal static class AdvertPage
{
    public static readonly Page<UIAdvertSlide> Page = new("UIAdvertSlide", Build);

    /// <summary>The texts of the adverts. They are from the time before the lamps went out.</summary>
    public static readonly string[] Slides =
    [
        "Visit the Lighthouse.\nBring a ladder.",
        "Kelmora in autumn.\nAlso foggy.",
        "Our beaches are empty.\nCome and see why.",
        "The ferry leaves daily.\nIt comes back on Thursdays.",
        "Stay a night.\nMost guests did.",
        "Hilltop windmills: they turn.\nWhat more do you want?",
    ];

    private static UIAdvertSlide Build(SceneObject parent)
    {
        // Page.Name can be read here although Page is initialised with Build, because Build runs
        // only after that field has been set.
        var dialog = parent.AddDialog<UIAdvertSlide>(Page.Name, 1180, 640);
        dialog.Sound_Show = Style.FindSound("slide");
        var box = dialog.SceneObject;
        box.AddNote("Kelmora Tourist Board").At(Corner.TL, 48, 44, 700, 32);
        box.AddIcon(Icons.Sun, Style.Amber).At(Corner.TR, 48, 40, 160, 160);
        var text = box.AddText("{{Text}}", Style.Large).Fill(48, 120, 48, 120);
        box.AddNote("All offers share two adverts. A new one comes every 20 minutes.").At(Corner.BL, 48, 40, 700, 32);
        var left = box.AddNote("{{Left}}").At(Corner.BR, 48, 40, 60, 32);
        // The two texts with placeholders are handed over here; the heading and the note are
        // constant and stay out of it.
        dialog.DynamicText = new(text, left);
        return dialog;
    }
}
