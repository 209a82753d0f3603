using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>What comes next, in the place of the mission when the squad has none. Out in the land the button for all missions stands beside it.</summary>
internal static class NextStepPart
{
    private const float IconSize = 44;

    public static void Build(SceneObject view)
    {
        var row = view.AddRow("UINextStep").At(Corner.TL, Style.Margin, 120, 400, Style.TouchHeight).SceneObject;
        var room = row.AddRect("Room").Sized(Style.TouchHeight, -1);
        var plate = row.AddPanel("Step").Stretched().SceneObject;
        plate.Active = false;
        var parts = plate.AddRow(gap: 20).Fill(left: 20, bottom: 6, right: 12, top: 6).SceneObject;
        var sign = parts.AddRect("Sign").Sized(IconSize, -1);
        var next = row.Add(new UINextStep
        {
            Plate = plate, Room = room, Sign = sign, Icon = sign.AddIcon(Icons.Mission, Style.Lamp).At(Corner.C, 0, 0, IconSize, IconSize),
            StoryIcon = Icons.Mission, TurretIcon = Icons.Turret, BeaconIcon = Icons.Beacon,
        });
        // One text: what is long shrinks together, and takes the lines that it needs.
        var words = parts.AddRect("Words").Add<LayoutElement>()
            .Stretched().SceneObject.AddText("<color=#EEF3F6><b>{{Name}}</b></color><br><size=80%>{{Task}}", Style.Normal, Style.Quiet);
        words.SmallestSize = 18;
        next.DynamicText = new(words);
        plate.Add<Button>().Clicked += next.Follow;
    }
}
