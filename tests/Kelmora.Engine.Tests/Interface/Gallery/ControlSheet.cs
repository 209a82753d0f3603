/*
 * Fills a gallery sheet with working samples of the controls. Build asks the sheet for a panel per
 * group and passes its body to the method that fills it. The samples react through closures: a
 * press writes into a text and a slider writes its value into a label, so the text is always made
 * before the control that uses it. The pop-up alone needs work in every frame, which ClosesBeside
 * does by comparing the selection with the pop-up and its opener.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Controls that are pressed, pulled or written into.</summary>
internal static class ControlSheet
{
    public static void Build(SceneObject page)
    {
        var sheet = Sheet.On(page);
        BuildButtons(sheet.Add("Buttons"));
        BuildIconButtons(sheet.Add("Buttons with icons"));
        BuildChoices(sheet.Add("Choices"));
        BuildValues(sheet.Add("Values"));
        BuildList(sheet.Add("List"));
        BuildPopUp(sheet.Add("Pop-up"));
    }

    private static void BuildButtons(SceneObject body)
    {
        var column = body.AddColumn(gap: 12).Fill().SceneObject;
        // Made before the buttons because the local Add captures it. The buttons share this one
        // line, so a new press replaces the last answer.
        var answer = column.AddText("Nothing was pressed yet.", Style.Small, Style.Quiet).Sized(-1, 30);
        Add("Begin", Style.Accent);
        Add("Cancel", null);
        Add("<icon=Coin> Claim 120", Style.Amber);
        Add("<icon=Bin> Delete progress", Style.RedFace);
        // Add returns the button so that a caller can still change it, here to show one that is
        // switched off.
        Add("Not now", Style.Accent).Interactable = false;

        Button Add(string label, Color? face)
        {
            var button = column.AddButton(label, face).Sized(-1, 76);
            // The label goes in with its icon tag, so the answer repeats the label as it was
            // written, not a stripped copy.
            button.Clicked += () => answer.Value = $"You pressed <b>{label}</b>.";
            return button;
        }
    }

    private static void BuildIconButtons(SceneObject body)
    {
        var row = body.AddRow().AlongTop(88).SceneObject;
        row.AddIconButton("Menu", Icons.Menu).Sized(88, 88);
        row.AddIconButton("Chosen", Icons.Polisher, Style.Accent).Sized(88, 88);
        row.AddIconButton("Missions", Icons.Mission).Sized(88, 88).SceneObject.AddBadge();
        row.AddIconButton("Off", Icons.Ear).Sized(88, 88).Interactable = false;
        // The row above is 88 high and the panel starts at 110, which leaves 22 units between
        // them.
        var panel = body.AddCard("Panel").AlongTop(160, top: 110).SceneObject;
        panel.AddBack();
        panel.AddName("A page with a way back", Style.Large).AlongTop(60, 84, 90, 24);
        panel.AddClose();
        panel.AddNote("The arrow and the cross are hit well beyond what is seen of them.").Fill(28, 10, 28, 96);
    }

    private static void BuildChoices(SceneObject body)
    {
        var column = body.AddColumn(gap: 12).Fill().SceneObject;
        column.AddToggle("Camera drag").Sized(-1, 88).IsOn = true;
        column.AddToggle("Camera shake").Sized(-1, 88);
        column.AddToggle("A switch whose name is far too long for the row that it is in").Sized(-1, 88).Interactable = false;
        column.AddInput("Name of the base").Sized(-1, 88);
    }

    private static void BuildValues(SceneObject body)
    {
        var column = body.AddColumn(gap: 12).Fill().SceneObject;
        var row = column.AddRect("Music").Sized(-1, 88);
        row.AddIcon(Icons.Music, Style.Quiet).At(Corner.L, 0, 0, 36, 36);
        var number = row.AddText("", color: Style.Quiet, anchor: new(1, 0.5f));
        var slider = row.AddSlider().Fill(76, 0, 110);
        // Attached before the value is set below, so that this first change already fills the
        // empty label: 0.7 * 100 without decimals gives 70.
        slider.Changed += value => number.Value = $"{value * 100:0}";
        slider.Value = 0.7f;
        foreach (var (color, share) in new[] { (Style.Accent, 0.4f), (Style.Squad, 0.72f), (Style.Amber, 0.03f) })
            column.AddProgress(color).Sized(-1, 12).Value = share;
    }

    private static void BuildList(SceneObject body)
    {
        var list = body.AddList().Fill();
        var buildings = new[] { Icons.Mint, Icons.Windup, Icons.Works, Icons.Polisher, Icons.Tea, Icons.Ear, Icons.Outfitter, Icons.Nest };
        for (var i = 0; i < buildings.Length; i++)
        {
            // Rows belong in the content of the list, not in the list itself. Level and price come
            // from the index: the first row shows level 1 for 75, the eighth level 8 for 600.
            var row = list.Content!.SceneObject.AddCard(buildings[i].Name).Sized(-1, 88).SceneObject;
            row.AddIcon(buildings[i]).At(Corner.L, 18, 0, 48, 48);
            // The button takes 140 units and stands 10 from the right edge, so an inset of 160
            // keeps the texts 10 units clear of it.
            row.AddName(buildings[i].Name).Fill(84, 26, 160);
            row.AddText($"Level {i + 1}", Style.Small, Style.Quiet).Fill(84, 0, 160, 46);
            row.AddButton($"<icon=Coin> {(i + 1) * 75}", Style.Accent).At(Corner.R, 10, 0, 140, 68);
        }
    }

    private static void BuildPopUp(SceneObject body)
    {
        var list = body.AddPanel("Pop-up", Style.Solid).AlongTop(240, top: 100);
        // ClosesBeside keeps the pop-up open only while the selection is within it or on the
        // opener, so a press on the bare panel has to select something inside.
        list.SceneObject.Add<SelectionGround>();
        list.SceneObject.AddNote("A press here keeps it open, one beside it closes it.").Fill(24, 24, 24, 24);
        list.SceneObject.Active = false;
        var opener = body.AddButton("Open").AlongTop(88);
        opener.Clicked += () => list.SceneObject.Active = true;
        // Sits on the body and not on the pop-up, which is inactive while it is closed.
        body.Add(new ClosesBeside { PopUp = list.SceneObject, Opener = opener.SceneObject });
    }

    private sealed class ClosesBeside : Component
    {
        public required SceneObject PopUp;
        public required SceneObject Opener;

        protected override void OnAfterFrame()
        {
            // A press on the opener selects something outside the pop-up, so without the last
            // condition the pop-up would close in the frame it was opened. With no current pointer
            // system it stays as it is.
            if (PopUp.Active && PointerSystem.Current is { } pointers && !pointers.IsSelectedWithin(PopUp) && pointers.Selected != Opener)
                PopUp.Active = false;
        }
    }
}
