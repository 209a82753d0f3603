using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>What comes next, in the place of the missions when there are none.</summary>
internal static class NextStepPart
{
    public static void Build(SceneObject view)
    {
        var place = view.AddRect("UINextStep").At(Corner.TL, Style.Margin, 120, 400, Style.TouchHeight);
        var plate = place.AddPanel("Step").Fill().SceneObject;
        plate.Active = false;
        var next = place.Add(new UINextStep
        {
            Plate = plate, Icon = plate.AddIcon(Icons.Mission, Style.Lamp).At(Corner.L, 24, 0, 44, 44),
            StoryIcon = Icons.Mission, TurretIcon = Icons.Turret, BeaconIcon = Icons.Beacon,
        });
        // What a challenge counts may take two lines.
        var task = plate.AddNote("{{Task}}").At(Corner.TL, 88, 46, 300, 38);
        task.SmallestSize = 15;
        var name = plate.AddName("{{Name}}").At(Corner.TL, 88, 8, 300, 38);
        name.SmallestSize = 18;
        next.DynamicText = new(name, task);
        plate.Add<Button>().Clicked += next.Follow;
    }
}
