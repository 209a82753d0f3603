using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// The frame at the foot in which the panel of what is selected opens. A panel for many kinds of things is a row of
/// <see cref="Panels"/>: it adds itself by <see cref="AddTab"/> and sets the host's field that is meant for it. That of a single
/// kind of building is a page of its own, named by the building.
/// </summary>
internal static class CommandPage
{
    public static readonly Page<GUICmdPanel> Page = new("GUICmdPanel", Build);

    public const float Width = 1392;

    /// <summary>The height of a panel for one thing, and of one with a list.</summary>
    public const float Single = 296;
    public const float List = 416;

    /// <summary>The width of a panel's main button, and of the column above that button.</summary>
    public const float ButtonWidth = 324;

    private const float BarHeight = 104;

    private static readonly Action<GUICmdPanel>[] Panels = [BuildPart.Build, BuildingPart.Build, BaseStatusPart.Build, TurretPart.Build, InventoryPart.Build];

    /// <summary>The parts of other pages that are hidden while a panel is open.</summary>
    private static readonly string[] Hidden =
    [
        "CommonView/UIModeSelect/Bar", "CommonView/Ways", "UIBasePanel/BottomBar",
        "UIExplorePanel/BottomBar/Things", "UIExplorePanel/UITaskQueue", "UIExplorePanel/UIMiniMapMenu",
    ];

    /// <summary>Adds a panel as a tab of the host.</summary>
    /// <param name="box">The visible part of the panel, which lies a margin above the edge of the screen.</param>
    public static T AddTab<T>(this GUICmdPanel host, T panel, string name, float height, out SceneObject box) where T : UICommandPanel
    {
        var tab = host.SceneObject.AddSliding($"TAB_{name}", Corner.B, 0, Width, height, out var ground);
        tab.Active = false;
        // The tab hangs from the upper edge of the frame, and so moves down with it.
        tab.At(Corner.T, 0, 0, Width, height + Style.Margin);
        box = ground.SceneObject;
        host.Tabs.Add(panel);
        return tab.Add(panel);
    }

    /// <summary>Adds a panel as a tab of the frame below a hub, for pages that are built after the frame.</summary>
    /// <param name="box">The visible part of the panel.</param>
    public static T AddLateTab<T>(SceneObject hub, T panel, string name, out SceneObject box, float height = Single) where T : UICommandPanel
    {
        var tab = hub.GetBelow<GUICmdPanel>(includeOff: true)!.AddTab(panel, name, height, out box);
        // The frame's X stays above the panel.
        tab.Transform.SiblingIndex = 0;
        return tab;
    }

    private static GUICmdPanel Build(SceneObject hub)
    {
        var foot = hub.AddRect("Foot").Fill();
        var frame = foot.AddRect(Page.Name).At(Corner.B, 0, 0, Width, List + Style.Margin);
        var host = new GUICmdPanel { BackAction = GUIManager.BackActions.Entry, Foot = foot.Rect(), BarHeight = BarHeight };
        frame.Add(host);
        host.VerticalMask = (RectMask)frame.Add(new RectMask { Enabled = false });
        foreach (var build in Panels)
            build(host);

        host.Txt_Name = frame.AddName("").AlongTop(64, 24, 100);
        host.RT_NamePanel = host.Txt_Name.RectTransform;
        host.Txt_Name.SceneObject.Active = false;
        host.BtnClose = frame.AddClose();
        host.BtnClose.SceneObject.Active = false;
        host.BtnClose.Clicked += host.CloseCommandPanel;

        foreach (var path in Hidden)
            host.ComponentEnable.Add(new(hub.Transform.Find(path)?.SceneObject ?? throw new InvalidOperationException($"There is no {path}."), null,
                DisableWhileActive: true));
        return host;
    }
}
