/*
 * Builds the switchboard's game on a dark ground over the whole screen: a score, two masked lanes
 * side by side, a rule and the swap button. AddLane makes each lane with its hidden line templates
 * and its foot, and returns the references that UIHackMinigame keeps in Lanes. The game object is
 * filled step by step and added to the page last, when its texts and lanes are in place.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The page of the switchboard's game: two lanes of lines, and a button that swaps what they take.</summary>
internal static class HackPage
{
    public static readonly Page<UIHackMinigame> Page = new("UIHackMinigame", Build);

    private const float LaneWidth = 560;
    private const float LaneGap = 24;
    private const float LineHeight = 40;
    private const float FootHeight = 72;

    private const int Importance = 100;

    private static readonly string[] Lines =
    [
        "HELLO? HELLO?", "ferry 3 to lighthouse, over", "..-. . .-. .-. -.--", "all lines are asleep", "please hold, or do not",
        "switch 12 > 7 > 12", "who left the lamp on", "wrong number, right voice",
    ];

    private static UIHackMinigame Build(SceneObject parent)
    {
        var ground = parent.AddRect<Image>(Page.Name).Fill();
        ground.Color = Color.Hex(0x0B1014, 0.96f);
        var page = ground.SceneObject;
        page.Active = false;
        page.Add<CanvasGroup>();
        var game = new UIHackMinigame
        {
            Busy = new BusyReference { Name = "Game", Importance = Importance },
            SoundSwap = Style.FindSound("swap lines"), SoundAcceptBegin = Style.FindSound("line caught"), SoundAcceptLoop = Style.FindSound("line held"),
            States = [new(Style.Squad), new(Style.Red)],
        };
        var score = page.AddName("{{Score}}", Style.Large, side: Corner.C).At(Corner.T, 0, Style.Margin, 800, 52);
        game.DynamicText = new(score);
        var area = page.AddRect<RectMask>("Lanes").Fill(0, 0, 0, 88);
        game.TextArea = area.SceneObject.Rect();
        game.Lanes = [AddLane(area.SceneObject, -1), AddLane(area.SceneObject, 1)];
        // The rule spans -690 to -210 from the middle and the button -180 to 180, which leaves 30
        // between them.
        var rule = page.AddText("Swap when the colour changes: each line takes its own.", Style.Small, Style.Quiet, new(1, 0.5f))
            .At(Corner.B, -450, Style.Margin, 480, 128);
        rule.IsHitTarget = false;
        page.AddButton("Swap", Style.Accent).At(Corner.B, 0, Style.Margin, 360, 128).ForMany().Clicked += game.SwapSubmission;
        page.Add(game);
        return game;
    }

    /// <summary>
    /// The side is -1 for the left lane and 1 for the right one. It gives the sign of the offset as
    /// well as the names.
    /// </summary>
    private static UIHackMinigame.Lane AddLane(SceneObject area, int side)
    {
        var place = area.AddRect(side < 0 ? "Left" : "Right").Fill();
        place.Rect().SetAnchors(new(0.5f, 0), new(0.5f, 1));
        // The middle is (560 + 24) / 2 = 292 from the centre, so the left lane spans -572 to -12
        // and the right one 12 to 572, with the gap of 24 between them.
        var middle = side * (LaneWidth + LaneGap) / 2;
        place.Rect().SetOffsets(new(middle - LaneWidth / 2, 176 + FootHeight), new(middle + LaneWidth / 2, 0));
        var lines = place.AddRect<RectMask>("Lines").Fill();
        var templates = new Text[Lines.Length];
        for (var i = 0; i < templates.Length; i++)
        {
            templates[i] = lines.SceneObject.AddName(Lines[i], Style.Small, side: Corner.C).At(Corner.B, 0, 0, LaneWidth, LineHeight);
            // The lines are shown as they are typed. One of them contains angle brackets, which
            // mark icons and colours in other texts.
            templates[i].HasMarkup = false;
            templates[i].SceneObject.Active = false;
        }

        // The negative offset hangs the foot below the lane, from 176 to 248 above the area's
        // lower edge. That is why the lane itself begins at 176 + FootHeight, and why the foot is
        // outside the mask of the lines.
        var foot = place.AddPanel("Foot", Style.Deep).At(Corner.B, 0, -FootHeight, LaneWidth, FootHeight).SceneObject;
        var light = foot.AddRect<Image>("Light").Fill();
        light.Sprite = Shapes.Rounded;
        light.Color = Color.Clear;
        light.IsHitTarget = false;
        return new()
        {
            RT = lines.SceneObject.Rect(), TextPrefabs = templates, SubmitBG = light, SubmitEdge = foot.AddSelection(),
            SubmitText = foot.AddName(side < 0 ? "Line A" : "Line B", side: Corner.C),
        };
    }
}
