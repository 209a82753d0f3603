using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>
/// The frame at the foot in which the panel of what is selected opens. A new panel is a tab of it: build it below the host's
/// object, switched off, and set the host's field for it.
/// </summary>
internal static class CommandPage
{
    public static readonly Page<GUICmdPanel> Page = new("GUICmdPanel", Build);

    public const float Width = 1392;

    private static GUICmdPanel Build(SceneObject hub)
    {
        var frame = hub.AddRect(Page.Name).At(Corner.B, 0, 0, Width, 416 + Style.Margin);
        var host = new GUICmdPanel { AutoDisable = false };
        frame.Add(host);
        return host;
    }
}
