/*
 * Builds the bar that switches between a base, the land and the map, and ties it to a
 * UIModeSelect. Build makes three wide buttons through BuildWay, each kept as a Way with its name,
 * note and colours, and two narrow arrows that step by one item. Place spreads the five over the
 * bar, and BuildLayouts records two arrangements of the base's and the squad's buttons. The ways
 * must exist before the select gets its texts and layouts, because both are taken from them.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>The bar at the bottom, with the buttons for the bases, the land and the map.</summary>
internal static class ModeBarPart
{
    /// <summary>
    /// The five buttons and their gaps share this width. The squad's button ends at 2 * 88 + 296 +
    /// 392 = 864 plus three gaps and the map's begins at 1120 - 224 = 896, so three gaps may take
    /// 32 at most.
    /// </summary>
    private const float Width = 1120;
    private const float Step = 88;
    private const float BaseWidth = 296;
    private const float SquadWidth = 392;
    private const float MapWidth = 224;

    private static readonly Color Edge = Color.Hex(0x262D31);

    public static UIModeSelect Build(SceneObject view, UIPlay play)
    {
        var place = view.AddRect("UIModeSelect");
        var bar = place.AddRect("Bar").At(Corner.B, 0, Style.Margin, Width, Style.TouchHeight);
        var select = place.Add(new UIModeSelect
        {
            BaseModeSound = Style.FindSound("to base"), ExploreModeSound = Style.FindSound("to land"),
            SpriteBtn_Normal = Shapes.Selection, SpriteBtn_Selected = Shapes.Selection,
        }).AlongBottom(Style.Margin + Style.TouchHeight);
        place.Active = false;

        select.BtnSegPrev = bar.AddIconButton("Previous", Icons.Left, iconSize: 32);
        select.BtnSegPrev.ForMany().Clicked += () => select.DeltaItem(-1);
        select.BtnSegPrev.Refused += () => select.RefuseDelta(-1, select.BtnSegPrev.Transform);
        var toBase = BuildWay(bar, "{{Base}}", "{{BaseName}} <color=#DEA600>+{{BaseIncome}}/min</color>", Icons.Base, Style.Lamp);
        select.BtnSegNext = bar.AddIconButton("Next", Icons.Right, iconSize: 32);
        select.BtnSegNext.ForMany().Clicked += () => select.DeltaItem(1);
        select.BtnSegNext.Refused += () => select.RefuseDelta(1, select.BtnSegNext.Transform);
        var toSquad = BuildWay(bar, "{{Explore}}", "{{SquadName}}", Icons.Explore, Style.Squad);
        var toMap = BuildWay(bar, "Map", "", Icons.Map, Style.Lamp);
        select.BtnBase = toBase.Colours;
        select.BtnExplore = toSquad.Colours;
        select.BtnMap = toMap.Colours;
        toBase.Button.Clicked += select.TapBase;
        toSquad.Button.Clicked += select.TapExplore;
        toMap.Button.Clicked += select.TapMap;
        select.DynamicText = new(toBase.Name, toBase.Note, toSquad.Name, toSquad.Note);

        var line = bar.AddRect<Image>("Selection").AlongBottom(4, 10, 10);
        line.Sprite = Shapes.Line;
        line.Color = Style.Lamp;
        line.IsHitTarget = false;
        select.SelectionRT = line.RectTransform;
        play.PanelColours = [bar.Add(new UIPanelColours { Graphics = [line], NormalColor = Style.Lamp, ExploreColor = Style.Squad })];

        Place(select.BtnSegPrev, 0, Step);
        Place(toBase.Button, Step + Style.Gap, BaseWidth);
        Place(select.BtnSegNext, Step + 2 * Style.Gap + BaseWidth, Step);
        Place(toSquad.Button, 2 * Step + 3 * Style.Gap + BaseWidth, SquadWidth);
        Place(toMap.Button, Width - MapWidth, MapWidth);
        // The map has an empty note and no part in the recorded layouts, so it is arranged once,
        // here.
        toMap.Arrange(false);
        select.Layouts = BuildLayouts(bar, toBase, toSquad);
        return select;
    }

    /// <summary>
    /// Makes both layouts of the bar. The button of the other view shows below its name where it leads.
    /// </summary>
    private static UILayoutCapture BuildLayouts(SceneObject bar, Way toBase, Way toSquad)
    {
        var layouts = bar.Add<UILayoutCapture>();
        layouts.Items = [.. toBase.Parts, .. toSquad.Parts];
        foreach (var name in (string[])["Explore", "Base"])
        {
            // Add gets just a name, so the ways must stand in the right arrangement before it is
            // called. Under "Explore" the base shows its note and the squad doesn't; under "Base"
            // it is the reverse, and the bar is left that way after the loop.
            toBase.Arrange(name == "Explore");
            toSquad.Arrange(name == "Base");
            layouts.Add(name);
        }
        return layouts;
    }

    /// <summary>Places a button by fractions of the bar, so that the line can follow.</summary>
    private static void Place(Button button, float left, float width)
    {
        // The map's button runs from 896 / 1120 = 0.8 to 1. With both offsets at zero its edges
        // lie on the anchors, so it keeps its share when the bar's width changes.
        button.RectTransform.SetAnchors(new(left / Width, 0), new((left + width) / Width, 1));
        button.RectTransform.SetOffsets(default, default);
    }

    private static Way BuildWay(SceneObject bar, string name, string note, Sprite icon, Color chosen)
    {
        var button = bar.AddPanel(name).SceneObject.Add<Button>();
        var box = button.SceneObject;
        var edge = box.AddRect<Image>("Edge").Fill();
        edge.Sprite = Shapes.Selection;
        edge.Color = Edge;
        edge.IsHitTarget = false;
        var sign = box.AddIcon(icon).At(Corner.L, 24, 0, 36, 36);
        // Disabled lies six tenths of the way from the edge colour to the chosen one: a channel
        // going from 38 to 238 gives 158.
        var colours = box.Add(new ButtonColoured
        {
            BtnBG = edge, Icon = sign, Colours = new ColourSet { Name = name, Normal = Edge, Disabled = Color.Lerp(Edge, chosen, 0.6f) },
        });
        return new(button, colours, box.AddName(name), box.AddName(note, Style.Small, Style.Quiet));
    }

    private sealed record Way(Button Button, ButtonColoured Colours, Text Name, Text Note)
    {
        public UILayoutCapture.TransformItem[] Parts =>
            [new(Name.RectTransform), new(Note.RectTransform, NoteGroup, UILayoutCapture.ControlMask.Alpha | UILayoutCapture.ControlMask.Enabled)];

        // The note fades while the name takes its place.
        private CanvasGroup NoteGroup { get; } = Note.SceneObject.Add(new CanvasGroup { BlocksHits = false });

        /// <summary>
        /// In a bar 80 high, a name with a note runs from 8 to 46 below the top, and the note from
        /// 46 to 72. Without a note, the name takes the full height.
        /// </summary>
        public void Arrange(bool hasNote)
        {
            Name.Fill(left: 80, bottom: hasNote ? 34 : 0, right: 12, top: hasNote ? 8 : 0);
            Note.Fill(left: 80, bottom: 8, right: 12, top: 46);
            Note.IsBold = false;
            Note.SmallestSize = 16;
            NoteGroup.Alpha = hasNote ? 1 : 0;
            Note.SceneObject.Active = hasNote;
        }
    }
}
