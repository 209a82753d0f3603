/*
 * Builds the plate for the current wave, with a row for the lamp's health and a second plate for a
 * boss. Build creates everything under the hub, hidden at first, and wires it to one UIBattle;
 * AddBoss then adds a UIBoss that refers back to that battle. The explore page has to exist under
 * the same hub beforehand, because its mission list is looked up during the build.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Shows the wave that is being fought, in the place of the missions.</summary>
internal static class BattlePage
{
    public static readonly Page<UIBattle> Page = new("UIBattle", Build);

    private static UIBattle Build(SceneObject hub)
    {
        var plate = hub.AddPanel(Page.Name, Style.Solid).At(Corner.TL, Style.Margin, 120, 400, 104).SceneObject;
        plate.Active = false;
        var edge = plate.AddPanel("Edge", Style.Red).At(Corner.L, 0, 0, 4, 84);
        edge.IsHitTarget = false;
        plate.AddIcon(Icons.Wave, Style.Red).At(Corner.L, 18, 0, 46, 46);
        var wave = plate.AddName("Wave {{Wave}}", Style.Large).Fill(78, 0, 150);
        var count = plate.AddRect("Count").Fill();
        var left = count.AddName("{{Zombies}}", Style.Large, side: Corner.R).Fill(230, 0, 66);
        count.AddText("left", Style.Small, Style.Quiet, new(1, 0.5f)).Fill(300, 0, 20, 8);
        // The path is resolved at once, so a missing explore page or a renamed mission plate makes
        // the build fail here with a null reference.
        var battle =
            plate.Add(new UIBattle
            {
                DynamicText = new(wave, left), Count = count, Group = plate.Add<CanvasGroup>(),
                DisableOnEnable = hub.Transform.Find($"{ExplorePage.Page.Name}/{ExplorePage.MissionPlate}")!.SceneObject.Get<UIMissionsList>()
            });
        // The lamp's row starts hidden; UIBattle gets both the row and its bar.
        var lamp = plate.AddRect("Lamp").At(Corner.B, 0, 0, 400, 24);
        lamp.Active = false;
        lamp.AddIcon(Icons.Beacon, Style.Lamp).At(Corner.L, 52, 0, 22, 22);
        battle.Lamp = lamp;
        battle.LampHealth = lamp.AddProgress(Style.Lamp);
        battle.LampHealth.SceneObject.At(Corner.L, 80, 0, 300, 8);
        plate.Add<Button>().Clicked += battle.Visit;
        AddBoss(plate, battle);
        return battle;
    }

    /// <summary>Adds the boss's plate, which hangs below the wave for as long as he is up.</summary>
    private static void AddBoss(SceneObject plate, UIBattle battle)
    {
        // The offset of -72 puts this plate, 68 high, below the wave's plate with a gap of 4.
        var beast = plate.AddPanel("Beast", Style.Solid).At(Corner.BL, 0, -72, 400, 68).SceneObject;
        beast.Active = false;
        var edge = beast.AddPanel("Edge", Style.Red).At(Corner.L, 0, 0, 4, 48);
        edge.IsHitTarget = false;
        // The component sits on the wave's plate and not on the beast's, which starts inactive and
        // is only referred to as Plate.
        plate.Add(new UIBoss
        {
            Battle = battle,
            Plate = beast,
            Title = beast.AddName("", Style.Normal).Fill(24, 26, 20, 4),
            Health = beast.AddProgress(Style.Red, "Points").At(Corner.BL, 24, 14, 352, 12),
        });
    }
}
