using Kelmora.Content.Look;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// The page over the land while the player steers the squad. Its lower edge is the top of the bar at the bottom of the
/// screen.
/// </summary>
internal static class ExplorePage
{
    public static readonly Page<UIExplorePanel> Page = new("UIExplorePanel", Build);

    /// <summary>The name of the plate of missions. During a wave, another plate takes its place.</summary>
    public const string MissionPlate = "UIMissionsList";

    private const float StickSize = 208;

    // The height of prompts. They are above the dialogue, because they can't wait until it has ended.
    private const float PromptsAt = 308;

    private static UIExplorePanel Build(SceneObject hub)
    {
        var page = hub.AddRect(Page.Name).Fill();
        page.Active = false;
        var panel = page.Add<UIExplorePanel>();
        hub.Get<UIPlay>()!.TwinStickUI = new(BuildSticks(page, "UITwinStick", isWheel: false));
        BuildTasks(page);
        // Below the kit's list, which opens there.
        panel.BtnEnterBaseSegment = page.AddButton("<icon=Enter>  Enter base", Style.Accent).At(Corner.B, 0, 112, 360, Style.TouchHeight);
        panel.BtnEnterBaseSegment.SceneObject.Active = false;
        panel.BtnEnterBaseSegment.Clicked += panel.EnterBaseMode;
        BuildBottomBar(page, panel);
        BuildVehicle(page, panel);
        panel.Panel_Soldier!.Get<UISoldierPanel>()!.MinimapUI = MapPage.BuildCorner(page);

        BuildMission(page, panel);
        // The flag stays inside the plates at the edges.
        panel.MissionAutoIcon = page.AddRect("WayArea").Fill(48, 136, 48, 240).AddDisc("Way", Icons.Mission, Style.Squad, 56).RectTransform;
        panel.MissionAutoIcon.SceneObject.Active = false;

        var prompt = page.AddButton("", Style.Accent, out var text).At(Corner.B, 0, PromptsAt, 560, Style.TouchHeight);
        prompt.SceneObject.Active = false;
        panel.ButtonPrompts = prompt.SceneObject.Add(new UIButtonPrompts { Label = text });
        prompt.Clicked += panel.ButtonPrompts.ConsumePrompt;

        BuildQuickTime(page);

        // The button ends before the widest notice begins.
        var respawn = page.AddButton("<icon=Advert>  Respawn {{Who}}", null, out var label).At(Corner.TL, 440, 120, 200, Style.TouchHeight);
        label.Fill(8, 20, 8);
        label.SmallestSize = 18;
        panel.RespawnText = new(label);
        panel.RespawnGO = respawn.SceneObject;
        panel.RespawnSlider = respawn.SceneObject.AddProgress(Style.Squad).At(Corner.B, 0, 14, 168, 12);
        respawn.Clicked += panel.BeginAdwatchRespawn;
        respawn.SceneObject.Active = false;
        return panel;
    }

    /// <summary>Adds the place of the prompts, which have to be pressed quickly.</summary>
    private static void BuildQuickTime(SceneObject page)
    {
        var column = page.AddColumn("UIQTEManager").At(Corner.B, 0, PromptsAt, 560, 2 * Style.TouchHeight + Style.Gap);
        column.Alignment = Vector2.UnitY;
        var button = column.SceneObject.AddButton("Press to help", Style.Accent, out var label).Sized(-1, Style.TouchHeight);
        button.SceneObject.Active = false;
        label.Fill(16, 22, 16);
        var prompt = button.SceneObject.Add(new UIQTE { ProgressSlider = button.SceneObject.AddProgress(Style.Lamp).At(Corner.B, 0, 12, 528, 12) });
        button.ForMany().Clicked += prompt.PerformAction;
        column.SceneObject.Add(new UIQTEManager { Template = prompt });
    }

    /// <summary>Adds the button for all missions, and beside it the present mission and the next step.</summary>
    private static void BuildMission(SceneObject page, UIExplorePanel panel)
    {
        var missions = page.AddRect(MissionPlate).At(Corner.TL, Style.Margin, 120, 400, Style.TouchHeight).Add(new UIMissionsList
        {
            Mode = UIMissionsList.Modes.Dynamic, Sound_CancelMission = Style.FindSound("close"),
        });
        var place = missions.SceneObject;
        var list = place.AddIconButton("List", Icons.Mission).At(Corner.L, 0, 0, Style.TouchHeight, Style.TouchHeight);
        panel.MissionSelectButton = list.RectTransform;
        list.Clicked += panel.ToggleMissions;
        panel.MissionComplete = list.SceneObject.AddIcon(Icons.Tick, Style.Lamp).At(Corner.TR, 8, 8, 30, 30).SceneObject;

        var plate = place.AddPanel("CurrentMission").Fill(left: Style.TouchHeight + Style.Gap).SceneObject;
        // The line below the button may be longer than the name beside it.
        var task = plate.AddNote("{{NTask}}").At(Corner.BL, 20, 12, 276, 28);
        task.Wraps = false;
        task.SmallestSize = 18;
        panel.CurrentMission = plate.Add(new UIMissionSquad { DynamicText = new(plate.AddName("{{Name}}").At(Corner.TL, 20, 10, 228, 38), task) });
        plate.Add<Button>().Clicked += panel.SquadAutoPathToMission;
        missions.BtnCancelMission = plate.AddBareButton("Leave", Icons.Close, 24).At(Corner.TR, 0, 0, 56, 56).Reaching();
        missions.BtnCancelMission.Clicked += missions.CancelMission;
        missions.BtnReturnToBase = plate.AddBareButton("Return", Icons.Base).At(Corner.TR, 0, 0, 56, 56).Reaching();
        missions.BtnReturnToBase.Clicked += panel.ReturnSquadToBase;

        panel.MissionSelect = MissionsPart.Build(page);
    }

    /// <summary>Adds the row with the hero's things. The last one switches automatic fire.</summary>
    private static void BuildBottomBar(SceneObject page, UIExplorePanel panel)
    {
        const float width = 984;
        var bar = page.AddRect("BottomBar").At(Corner.B, 0, 0, width, Style.TouchHeight + Style.GroupGap);
        panel.RT_BottomBar = bar.Rect();
        var things = bar.AddRect("Things").Fill();
        var soldier = things.AddRect("Soldier").At(Corner.T, 0, 0, width, Style.TouchHeight);
        panel.Panel_Soldier = soldier.Add<UISoldierPanel>();
        var row = soldier.AddRow().Fill();
        row.Alignment = new(0.5f);
        row.SceneObject.AddIconButton(InventoryPart.Button, Icons.Bag)
            .Sized(Style.TouchHeight, -1).SceneObject.Add(new UIHint { Title = "Bag", Text = "What the hero carries.", Icon = Icons.Bag });
        var outfit = row.SceneObject.AddIconButton("Outfit", Icons.Hat).Sized(Style.TouchHeight, -1);
        outfit.SceneObject.Add(new UIHint { Title = "Outfit", Text = "What the hero wears.", Icon = Icons.Hat });
        outfit.Clicked += outfit.SceneObject.Add(new UITogglePage { TargetUI = CustomizerPage.Page.Opener, HideContainerPage = false }).ShowTargetUI;

        var kit = QuickPart.Build(row.SceneObject);
        panel.QSPanels = [kit];
        // As soon as the player has bought or found something to throw, the row is visible, even early in the game.
        things.Add(new UIWhenNeeded { IsNeeded = world => UIWhenNeeded.Exploring(world) || kit.GetHasItems() });
        var ground = row.SceneObject.AddPanel("AutoFire").Sized(Style.TouchHeight, -1);
        var toggle = panel.ToggleAutoFire = ground.SceneObject.Add<Toggle>();
        ground.SceneObject.Add(new UIHint
        {
            Title = "Autofire", Text = "Lit, the squad fires at whoever comes for it. Dark, only at whom you click.",
            Icon = Icons.AutoFire
        });
        var lit = ground.SceneObject.AddPanel("On", Style.Accent).Fill();
        lit.IsHitTarget = false;
        toggle.Mark = lit.SceneObject;
        ground.SceneObject.AddIcon(Icons.AutoFire).At(Corner.C, 0, 0, 44, 44);
    }

    private static void BuildVehicle(SceneObject page, UIExplorePanel panel)
    {
        var all = page.AddRect("UIVehiclePanel").Fill().Rect().WithPivot(new(0.5f, 0)).SceneObject;
        all.Active = false;
        var vehicle = panel.Panel_Vehicle = all.Add<UIVehiclePanel>();
        vehicle.Joysticks = BuildSticks(all, "Wheel", isWheel: true);
        vehicle.Joysticks.UseArrows = true;
        var bar = all.AddRect("Bar").At(Corner.B, 0, Style.GroupGap, 616, Style.TouchHeight);
        var plate = bar.AddPanel("Charge").Fill(left: 184).SceneObject;
        plate.AddIcon(Icons.Vehicle).At(Corner.L, 20, 0, 44, 44);
        // The charge also runs down while the vehicle stands.
        vehicle.DynamicText = new(plate.AddName("Charge lasts {{Left}}").At(Corner.TL, 84, 14, 320, 34));
        plate.Add(new UIHint { Title = "Charge", Text = "It runs down while somebody sits in it. Left alone, it charges.", Icon = Icons.Vehicle });
        vehicle.ChargeSlider = plate.AddProgress(Style.Lamp).At(Corner.BL, 84, 22, 320, 12);
        // The button for autofire isn't in this place, or a double click on "Exit" would press it.
        bar.AddButton("<icon=Exit> Exit").At(Corner.L, 0, 0, 176, Style.TouchHeight).Clicked += vehicle.ExitVehicle;
    }

    private static void BuildTasks(SceneObject page)
    {
        var column = page.AddColumn("UITaskQueue").At(Corner.BL, Style.Margin, Style.GroupGap, 280, 312);
        column.Alignment = Vector2.One;
        var queue =
            column.SceneObject.Add(new UITaskQueue
            {
                Sprite_Build = Icons.Build, Sprite_Move = Icons.Move, Sprite_Attack = Icons.Attack,
                Sprite_Mission = Icons.Mission
            });
        var row = column.SceneObject.AddPanel("Order").Sized(-1, 56).SceneObject;
        var item = queue.ItemPrefab = row.Add<UITaskQueueItem>();
        item.Icon = row.AddIcon(Icons.Move).At(Corner.L, 14, 0, 28, 28);
        row.Add(new UIHint { Title = "Order", Text = "The squad is at it. The cross calls it off.", Icon = Icons.Move });
        var name = row.AddName("{{Name}}", Style.Small).Fill(left: 54, right: 48);
        name.SmallestSize = 18;
        item.DynamicText = new(name);
        row.AddBareButton("Cancel", Icons.Close, 20).At(Corner.R, 0, 0, 56, 56).Clicked += item.Cancel;
    }

    /// <summary>
    /// Builds two sticks at half height, where the player's thumbs are on a tablet. On foot, the left one waits behind
    /// an arrow. They are hidden when the player uses a mouse.
    /// </summary>
    private static UITwinStick BuildSticks(SceneObject page, string name, bool isWheel)
    {
        var sticks = page.AddRect(name).Fill().Add<UITwinStick>();
        sticks.SceneObject.Add(new UIWhenNeeded { IsNeeded = world => InputState.Device.HasTouched && isWheel == (world.Squad?.Vehicle is not null) });
        sticks.JoystickMove = BuildStick(sticks.SceneObject, Icons.Move).At(Corner.L, 40, 0, StickSize, StickSize, Corner.C);
        sticks.JoystickAttack = BuildStick(sticks.SceneObject, Icons.Attack).At(Corner.R, 40, 0, StickSize, StickSize);
        if (isWheel)
            return sticks;
        var arrow =
            sticks.ToggleButton = sticks.SceneObject.AddIconButton("Stick", Icons.Left).At(Corner.L, Style.Margin, 0, Style.TouchHeight, Style.TouchHeight);
        sticks.ToggleBtnImg = (Image)arrow.Labels[0];
        sticks.ToggleBtnImg.RectTransform.WithPivot(new(0.5f));
        arrow.Clicked += sticks.ToggleEnabled;
        return sticks;
    }

    private static UIJoystick BuildStick(SceneObject sticks, Sprite icon)
    {
        var ring = sticks.AddRect<Gui.UIRing>("Stick");
        ring.Color = Color.White.WithAlpha(0.28f);
        ring.RingRadiusInner = StickSize / 2 - 4;
        var knob = ring.SceneObject.AddRect<Image>("Knob").At(Corner.C, 0, 0, 84, 84);
        knob.Sprite = Shapes.Disc;
        knob.Color = Style.Panel;
        knob.IsHitTarget = false;
        knob.SceneObject.AddIcon(icon, Style.Quiet).At(Corner.C, 0, 0, 40, 40);
        return ring.SceneObject.Add(new UIJoystick { Nub = knob.RectTransform });
    }
}
