using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>
/// The page over the view of a base. Its lower edge is the top of the bar at the bottom of the screen.
/// </summary>
internal static class BasePage
{
    public static readonly Page<UIBasePanel> Page = new("UIBasePanel", Build);

    private const float ExitSize = 88;

    private static UIBasePanel Build(SceneObject hub)
    {
        var page = hub.AddRect(Page.Name).Fill();
        page.Active = false;
        var panel =
            page.Add(new UIBasePanel
            {
                BaseLevelUpIcon = Icons.Upgrade, SlotIcon = EntityIconsPage.Hammer,
                OutsideNote = "Under \"Explore\" the squad goes out."
            });
        panel.SafeAreaResized = page.AddRect("Above panels").Fill(bottom: 128).Rect();
        // The buttons of the base lie above an open panel.
        panel.SafeArea = panel.SafeAreaResized.SceneObject.AddRect("Safe area").Fill(440, 40, 216, 112).Rect();
        BuildPlate(page, panel);
        BuildStages(page);
        panel.BarButtons = BaseBarPart.Build(page);
        // An exit may lie behind the buttons of the base.
        BuildExits(page, panel);
        BuildBottomBar(page, panel);
        // While the player has to open his first crate, he isn't asked to build yet.
        panel.BarButtons.SceneObject.Add(new UIWhenNeeded
        {
            IsNeeded = static _ =>
                UIPlay.Instance is not { Configuration.DisableBuildingIconsRef: > 0, ActiveSegment: { } segment }
                    || segment.GetTurretCount(-1, poweredOnly: true) > 0,
        });
        panel.MissionsPanel = MissionsPart.Build(page);
        hub.Get<UIPlay>()!.BarButtons = [panel.BarButtons];
        page.Add(new UIBaseCrateIcons
        {
            Indicator = new IndicatorConfiguration
            {
                Name = "crate", IconTemplate = EntityIconsPage.Gift, IconOffset = new(0, 2.4f, 0),
                EnableIndicator = true
            },
        });
        return panel;
    }

    /// <summary>
    /// Adds the plate with level, name, income and watts. Its right end is left to the arrow of the list of views.
    /// </summary>
    private static void BuildPlate(SceneObject page, UIBasePanel panel)
    {
        var plate = page.AddPanel("Plate").At(Corner.T, 0, Style.Margin, 560, 64).SceneObject;
        var key = plate.AddButton("{{Level}}", Style.Accent, out var level).At(Corner.L, 8, 0, 48, 48);
        level.Fill();
        key.Clicked += panel.OpenLevel;
        var name = plate.AddName("{{Name}}").Fill(left: 72, right: 312);
        name.SmallestSize = 18;
        var income = plate.AddName("+{{Income}}/min", Style.Small, Style.Amber, Corner.R).Fill(left: 240, right: 190);
        income.IsBold = false;
        panel.DynamicText = new(level, name, income);
        var watts = new UIResourceDisplay { Currency = Assets.Find<Currency>(Money.Watts) };
        var supply = plate.AddName("<icon=Watt> <color=#EEF3F6>{{Amount}}</color> / {{Capacity}}", Style.Small, side: Corner.R).Fill(left: 372, right: 76);
        // At this size, there is still room for three digits each.
        supply.SmallestSize = 16;
        watts.DynamicText = new(supply);
        plate.Add(watts);
    }

    private static void BuildStages(SceneObject page)
    {
        var stages = page.AddRect("UIBaseStages").Fill().Add(new UIBaseStages { DisableButtons = true });
        stages.SceneObject.Add<UIWhenNeeded>();
        // Both buttons stand in one column, so that a view and the way back from it are reached at the same place.
        var column = stages.SceneObject.AddColumn("Views")
            .At(Corner.R, Style.Margin, -(Style.TouchHeight + Style.Gap) / 2, 192, 2 * Style.TouchHeight + Style.Gap).SceneObject;
        stages.BtnStagePrev = column.AddButton("<icon=Left> {{PStageName}}", Style.Panel, out var previous).Sized(-1, Style.TouchHeight);
        stages.BtnStageNext = column.AddButton("{{NStageName}} <icon=Right>", Style.Panel, out var next).Sized(-1, Style.TouchHeight);
        stages.BtnStagePrev.ForMany().Clicked += () => stages.DeltaStage(-1);
        stages.BtnStageNext.ForMany().Clicked += () => stages.DeltaStage(1);
        stages.DynamicText = new(previous, next);
    }

    private static void BuildBottomBar(SceneObject page, UIBasePanel panel)
    {
        // The bar slides by its own size, so the gap below the buttons belongs to it.
        var bar = page.AddRect("BottomBar").At(Corner.BL, Style.Margin, 0, 2 * 104 + Style.Gap, 104 + Style.GroupGap);
        panel.BottomBar = bar.Rect();
        bar.Add<UIWhenNeeded>();
        var missions = bar.AddTallButton("Missions", Icons.Mission).At(Corner.TL, 0, 0, 104, 104);
        missions.Clicked += panel.ToggleMissions;
        panel.MissionsButton = missions.RectTransform;
        panel.MissionComplete = missions.SceneObject.AddIcon(Icons.Tick, Style.Lamp).At(Corner.TR, 8, 8, 30, 30).SceneObject;
        var exits = bar.AddTallButton("Exits", Icons.Exit, out var sign).At(Corner.TL, 112, 0, 104, 104);
        exits.Clicked += panel.ToggleExitButtons;
        panel.ExitButtons!.BtnToggle = exits;
        panel.ExitButtons.IcoToggle = sign;
        // When the squad is outside, the bar below leads to it, so that no exit is needed.
        exits.SceneObject.Add(new UIWhenNeeded { IsNeeded = _ => panel.HoldsSquad });
    }

    private static void BuildExits(SceneObject page, UIBasePanel panel)
    {
        var layer = page.AddRect("UIBaseExitIcons").Fill();
        layer.Active = false;
        panel.ExitButtons = layer.Add(new UIBaseExitIcons { Sprite_InActive = Icons.Exit, Sprite_Active = Icons.Close, Sprite_NoPlayer = Icons.Explore });
        var icon = layer.AddIconButton("Exit", Icons.Exit, Style.Accent, 48).At(Corner.C, 0, 0, ExitSize, ExitSize);
        ((Plate)icon.SceneObject.Get<Graphic>()!).Sprite = Shapes.Disc;
        ((Plate)icon.SceneObject.Get<Graphic>()!).Edge = null;
        icon.SceneObject.Active = false;
        panel.ExitButtons.ItemPrefab = icon.SceneObject.Add<UIBaseExitIconItem>();
        icon.Clicked += panel.ExitButtons.ItemPrefab.SelectItem;
    }
}
