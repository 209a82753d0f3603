/*
 * Builds a layer over the whole hub and three hidden discs on it, which serve UIEntityIcons as
 * templates. The outer Build makes the layer and its component, then calls the inner Build once
 * for each kind, named by the public constants. The first template is also the DefaultIcon.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows icons over things of the world, behind all other pages.</summary>
internal static class EntityIconsPage
{
    public static readonly Page<UIEntityIcons> Page = new("UIEntityIcons", Build);

    public const string Notify = "Notify";
    public const string Hammer = "Build";
    public const string Gift = "Crate";

    private static UIEntityIcons Build(SceneObject hub)
    {
        var layer = hub.AddRect(Page.Name).Fill();
        var icons = layer.Add(new UIEntityIcons { FreeArea = MarksPart.AddFreeArea(layer) });
        icons.Templates =
        [
            icons.DefaultIcon = Build(layer, Notify, Icons.Notify, Style.Lamp),
            Build(layer, Hammer, Icons.Build, Style.Accent),
            Build(layer, Gift, Icons.Crate, Style.Lamp),
        ];
        return icons;
    }

    private static UIEntityIconItem Build(SceneObject layer, string name, Sprite icon, Color color)
    {
        var disc = layer.AddDisc(name, icon, color, 60);
        disc.SceneObject.Active = false;
        // Relies on the order of children in AddDisc: child 0 has to be the disc and child 1 the
        // icon.
        return disc.SceneObject.Add(new UIEntityIconItem
        {
            Disc = disc.Transform[0].SceneObject.Get<Image>(),
            Icon = disc.Transform[1].SceneObject.Get<Image>()
        });
    }
}
