using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Pages;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Content.Places;

/// <summary>The scene with all pages and dialogs of the game below one root, one row for each.</summary>
internal static class InterfaceScene
{
    private const string PlayLayer = "Play";

    /// <summary>
    /// The layer that appears and disappears with the page for playing. Its rows lie over the land, from the back to
    /// the front.
    /// </summary>
    private const string HudLayer = "HUD";

    private const string NoticeLayer = "Notices";
    private const string PictureLayer = "Pictures";
    private const string SpeechLayer = "Speech";
    private const string FullPageLayer = "Full pages";
    private const string BannerLayer = "Banners";
    private const string RevealLayer = "Reveals";
    private const string DialogLayer = "Dialogs";

    /// <summary>The layer of adverts. A page below an advert is still open after it.</summary>
    private const string AdvertLayer = "Adverts";

    /// <summary>
    /// The pages, from the back to the front. A layer shows one of its pages at a time. The back key closes that of the
    /// foremost layer.
    /// </summary>
    private static readonly (string Layer, IPage Page)[] Pages =
    [
        (PlayLayer, PlayPage.Page),
        (PlayLayer, DeveloperPage.Page),
        // Arrows can move, so they make room for other signs, and never push one away.
        (HudLayer, MarksPart.Arrows),
        (HudLayer, HeroNamesPage.Page),
        (HudLayer, EntityIconsPage.Page),
        (HudLayer, HeroMarkerPage.Page),
        (HudLayer, BasePage.Page),
        (HudLayer, ExplorePage.Page),
        (HudLayer, CommonPage.Page),
        (HudLayer, StoryPage.Page),
        (HudLayer, BattlePage.Page),
        (HudLayer, CommandPage.Page),
        (HudLayer, BuildPart.Structures),
        (HudLayer, BuildPart.Turrets),
        (HudLayer, TurretPart.Store),
        (HudLayer, MapPage.Page),
        (HudLayer, BeastPart.Panel),
        (HudLayer, FerryPart.Panel),
        (HudLayer, TraderPart.Panel),
        (HudLayer, MarksPart.Taps),
        (HudLayer, MarksPart.Pulses),
        (HudLayer, ToolTipPage.Page),
        (HudLayer, MarksPart.Finger),
        (HudLayer, ToolTipPage.Alert),
        (NoticeLayer, NoticePage.Item),
        (NoticeLayer, NoticePage.Tiny),
        (PictureLayer, MessagePage.Picture),
        (SpeechLayer, SpeechPage.Page),
        (FullPageLayer, PremiumPage.Page),
        (FullPageLayer, CustomizerPage.Page),
        (FullPageLayer, FerryPage.Page),
        (FullPageLayer, HackPage.Page),
        (FullPageLayer, FiringRangePage.Page),
        (FullPageLayer, MainMenuPage.Page),
        (BannerLayer, RevealPages.Special),
        (RevealLayer, RevealPages.Item),
        (RevealLayer, RevealPages.Chest),
        (DialogLayer, OfferPages.Bonus),
        (DialogLayer, OfferPages.Offer),
        (DialogLayer, IdleIncomePage.Page),
        (DialogLayer, ServiceListPage.Page),
        (DialogLayer, MessagePage.Page),
        (DialogLayer, MessagePage.Journal),
        (DialogLayer, ConfirmPage.Page),
        (AdvertLayer, AdvertPage.Page),
    ];

    public static void Build(Scene scene)
    {
        var root = RectObjects.NewRect("Interface");
        root.Layer = Layers.Interface;
        var canvas = root.Add<Canvas>();
        canvas.SortOrder = Style.PageOrder;
        canvas.Camera = BuildCamera(scene);
        canvas.PlaneDistance = GUICamera.PageDistance;
        root.Add<EventSystem>();
        root.Add(new GUIRootKv { AutoDisable = false, MainMenuUI = MainMenuPage.Page.Reference });

        var layers = new Dictionary<string, SceneObject>();
        var references = new List<CrossSceneReferences.Item>();
        foreach (var (name, page) in Pages)
        {
            if (!layers.TryGetValue(name, out var layer))
                layers.Add(name, layer = BuildLayer(root, name, layers.Count));
            references.Add(new(page.Name, page.Build(layer)));
        }

        root.Add<ClickSounds>();
        var hud = AddGroup(layers[HudLayer]);
        AddGroup(layers[NoticeLayer]);
        root.GetBelow<UIMainMenu>(includeOff: true)!.Covered = [hud, AddGroup(layers[SpeechLayer])];
        // These pages show the land alone, so the other pages are hidden.
        foreach (var page in (UIPage[])[root.GetBelow<UIPlayerCustomizer>(includeOff: true)!, root.GetBelow<UIMPHeroes>(includeOff: true)!,
            root.GetBelow<UIFiringRange>(includeOff: true)!, layers[PictureLayer].GetBelow<DLG_Message>(includeOff: true)!])
            page.OnActivate += isOpen => hud.Alpha = isOpen ? 0 : 1;

        // Nothing lies over the lamp of a base that wakes or has held a wave.
        foreach (var page in (Component[])[root.GetBelow<UIBasePanel>(includeOff: true)!, root.GetBelow<UIStatusBar>(includeOff: true)!,
            root.GetBelow<UIEntityIcons>(includeOff: true)!])
            page.SceneObject.Add(new UIWhenNeeded
            {
                IsNeeded = static world => world.BattleSystem is not { IsShowingLamp: true } && UIPlay.Instance is not { IsWatchingLampWake: true },
            });

        scene.Add(root);
        var table = scene.Add(new SceneObject(CrossSceneReferences.DefaultName)).Add<CrossSceneReferences>();
        table.Items = references;
        table.PruneInvalid();
    }

    private static SceneObject BuildLayer(SceneObject root, string name, int order) => name switch
    {
        PlayLayer => root,
        HudLayer => root.GetBelow<UIPlay>(includeOff: true)!.SceneObject,
        SpeechLayer => root.AddRect(name).Fill(),
        DialogLayer or AdvertLayer => AddDialogLayer(root, name, order),
        NoticeLayer => AddLayer(root, name, new DialogBoxManager { AutoDisable = false, BackAction = GUIManager.BackActions.Entry, SortingOrder = order }),
        PictureLayer =>
            AddLayer(root, name,
                new DialogBoxManager
                {
                    AutoDisable = false, CoversHands = true, GoesOn = true, BackAction = GUIManager.BackActions.Entry,
                    SortingOrder = order
                }),
        BannerLayer => AddLayer(root, name, new GUISubManager { AutoDisable = false, BackAction = GUIManager.BackActions.Entry, SortingOrder = order }),
        RevealLayer =>
            AddLayer(root, name,
                new GUISubManager { AutoDisable = false, CoversHands = true, GoesOn = true, BackAction = GUIManager.BackActions.Entry, SortingOrder = order }),
        _ => AddLayer(root, name, new GUISubManager { AutoDisable = false, CoversHands = true, SortingOrder = order }),
    };

    /// <summary>Makes a layer a backdrop, so that models on the pages are seen before it.</summary>
    private static CanvasGroup AddGroup(SceneObject layer) => layer.Add(new CanvasGroup { IsBackdrop = true });

    private static SceneObject AddLayer(SceneObject root, string name, GUISubManager manager)
    {
        var layer = root.AddRect(name).Fill();
        layer.Add(manager);
        return layer;
    }

    /// <summary>
    /// Adds a layer for dialogs. They also lie over the splash, because a question may have to be asked at the start.
    /// </summary>
    private static SceneObject AddDialogLayer(SceneObject root, string name, int order)
    {
        var manager =
            new DialogBoxManager { AutoDisable = false, CoversHands = true, GoesOn = true, BackAction = GUIManager.BackActions.Entry, SortingOrder = order };
        var layer = AddLayer(root, name, manager);
        layer.Add<Canvas>().SortOrder = Style.DialogOrder;
        var dim = layer.AddRect<Image>("Dim").Fill();
        dim.Color = Style.Dim;
        var tap = dim.SceneObject.Add<Button>();
        tap.Colors = Style.Unmoved;
        tap.Clicked += manager.TapDim;
        manager.DimPanel = dim;
        return layer;
    }

    private static Camera BuildCamera(Scene scene)
    {
        var holder = new SceneObject("Interface camera");
        var eye = new SceneObject("Eye", holder);
        var light = new SceneObject("Light", eye).Add<Light>();
        light.Color = new(0.78f, 0.75f, 0.69f);
        light.ShadowStrength = 0;
        light.Transform.Rotation = Turn.Euler(35, 36, 0);
        var camera = eye.Add(new Camera
        {
            Enabled = false, Clear = ClearMode.Depth, Depth = 10, CullingMask = 1 << Layers.Interface, ShadowDistance = 0,
            Atmosphere = new Atmosphere
            {
                Sun = light, HazeDistance = 0,
                AmbientSky = new(0.5f, 0.54f, 0.6f), AmbientEquator = new(0.4f, 0.42f, 0.45f), AmbientGround = new(0.3f, 0.29f, 0.28f),
            },
        });
        holder.Add(new GUICamera { Camera = camera });
        scene.Add(holder);
        return camera;
    }
}
