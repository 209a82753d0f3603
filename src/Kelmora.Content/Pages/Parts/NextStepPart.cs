using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>
/// Shows the next step in the place of the mission, when the squad has none. Out in the land, the button for all
/// missions stands beside it.
/// </summary>
internal static class NextStepPart
{
    private const float IconSize = 44;

    public static void Build(SceneObject view)
    {
        var row = view.AddRow("UINextStep").At(Corner.TL, Style.Margin, 120, 400, Style.TouchHeight).SceneObject;
        // The row is as high as its text, which may take several lines.
        row.Add(new FitToContent { Width = false });
        var room = row.AddRect("Room").Sized(Style.TouchHeight, Style.TouchHeight);
        var plate = row.AddPanel("Step").SceneObject;
        plate.Active = false;
        plate.Add(new HorizontalLayout { Spacing = new(14), Padding = new(16, 8, 4, 4) });
        plate.Add(new LayoutElement { Flexible = Vector2.UnitX });
        var sign = plate.AddRect("Sign").Sized(IconSize, Style.TouchHeight - 8);
        var next = row.Add(new UINextStep
        {
            Plate = plate, Room = room, Sign = sign, Icon = sign.AddIcon(Icons.Mission, Style.Lamp).At(Corner.C, 0, 0, IconSize, IconSize),
            StoryIcon = Icons.Mission, TurretIcon = Icons.Turret, BeaconIcon = Icons.Beacon,
        });
        var words = plate.AddText("<color=#EEF3F6><b>{{Name}}</b></color><br>{{Task}}", Style.Small, Style.Quiet);
        words.SceneObject.Add(new LayoutElement { Flexible = Vector2.UnitX });
        next.DynamicText = new(words);
        plate.Add<Button>().Clicked += next.Follow;
    }
}
