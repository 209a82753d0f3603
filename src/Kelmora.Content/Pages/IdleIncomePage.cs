/*
 * Builds the dialog that reports what was earned while the game was closed. Build lays out the
 * frame, takes one row from BuildRow as the template, and hands the component its texts, buttons
 * and sounds. The texts carry placeholders in double braces, which the component gets through
 * DynamicText.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows what each base has earned while the game was closed, and the sum.</summary>
internal static class IdleIncomePage
{
    public static readonly Page<DLG_IdleIncome> Page = new("DLG_IdleIncome", Build);

    private const float RowHeight = 113;

    private static DLG_IdleIncome Build(SceneObject parent)
    {
        var dialog = parent.AddDialog<DLG_IdleIncome>(Page.Name, 860, 500);
        var box = dialog.SceneObject;
        box.AddDialogTitle("While you were away");

        // The column leaves room for the title, and for what stands below the rows.
        var rows = box.AddColumn("Rows", Style.GroupGap).Fill(24, 0, 24);
        // The sum stands 144 above the lower edge and is 90 high, so it ends at 234. The 257 kept
        // free here leaves 23 between it and the rows.
        rows.Padding = new(0, 0, 102, 257);
        dialog.ItemTemplate = BuildRow(rows.SceneObject);

        var sum = box.AddRect("Sum").At(Corner.B, 0, 144, 812, 90);
        sum.AddLine().AlongTop(1.5f);
        sum.AddText("In all", Style.Small, Style.Quiet).Fill(12);
        var coins = sum.AddName("{{RStd}} <icon=Coin>", Style.Large, Style.Amber, Corner.R).Fill(500, 0, 34);
        // On the line of 812 the gems take 200 to 472 and the coins 500 to 778, so they cannot run
        // into each other.
        var gems = sum.AddName("{{RPrem}} <icon=Gem>", Style.Large, Style.Squad, Corner.R).Fill(200, 0, 340);

        box.AddButton("Collect", Style.Accent).At(Corner.BR, 24, 24, 400, 96).Clicked += dialog.Claim;
        dialog.BtnDouble = box.AddButton("<icon=Advert> Double", Style.Plain).At(Corner.BL, 24, 24, 400, 96);
        dialog.BtnDouble.Clicked += dialog.Double;
        dialog.DynamicText = new(coins, gems);
        dialog.Sound_ItemPopIn = Style.FindSound("pop");
        dialog.Sound_Claim = Style.FindSound("claim");
        dialog.Sound_Double = Style.FindSound("coins");
        dialog.Sound_Tick = Style.FindSound("count");
        return dialog;
    }

    private static DLG_IdleIncomeItem BuildRow(SceneObject rows)
    {
        var row = rows.AddWell("Row").Sized(-1, RowHeight).SceneObject;
        var item = row.Add(new DLG_IdleIncomeItem { Reason = "The night shift works for {{Time}} while you are away." });
        row.Add(new UIHint { Item = item });
        item.Icon = row.AddIcon(Icons.Base, Style.Lamp).At(Corner.L, 35, 0, 44, 44);
        // In a row as wide as the sum, the name ends at 392, the gems start at 400, and the coins
        // stand right above their sum.
        var name = row.AddName("{{Name}}").Fill(120, 0, 420);
        var coins = row.AddName("{{RStd}} <icon=Coin>", Style.Normal, Style.Amber, Corner.R).Fill(500, 0, 34);
        var gems = row.AddName("{{RPrem}} <icon=Gem>", Style.Normal, Style.Squad, Corner.R).Fill(400, 0, 340);
        item.DynamicText = new(name, coins, gems);
        return item;
    }
}
