using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>
/// The marks that ask the player to look or press somewhere: arrows at the edge, rings, and a pointing finger.
/// </summary>
internal static class MarksPart
{
    public static readonly Page<UIArrowIndicator> Arrows = new("UIArrowIndicator", BuildArrows);
    public static readonly Page<UITapIndicator> Taps = new("UITapIndicator", BuildTaps);
    public static readonly Page<UITapIndicator> Pulses = new("ButtonPulse", static hub => BuildRings(hub, Pulses!.Name, Style.Ink));
    public static readonly Page<UITutorial> Finger = new("UITutorial", BuildFinger);

    /// <summary>
    /// The height of the two bars at the bottom: the way to bases, squad and map, and above it the kit or the
    /// buildings.
    /// </summary>
    private const float Foot = 212;

    private const float Head = 124;
    private const float ArrowSize = 64;

    private static UIArrowIndicator BuildArrows(SceneObject hub)
    {
        // The arrows stay between the bars above and below.
        var layer = hub.AddRect("Arrows").Fill(Style.Margin, Foot, Style.Margin, Head).AddRect(Arrows.Name).Fill();
        layer.Active = false;
        var arrows = layer.Add(new UIArrowIndicator { Arrow = AddPointer(layer, Pointers.Arrow, ArrowSize, Style.Lamp) });
        arrows.Arrow!.IsHitTarget = true;
        arrows.Arrow.SceneObject.Add<Button>().Colors = Style.Unmoved;
        arrows.Arrow.SceneObject.AddRect<UIHitSurface>("Rest").At(Corner.C, 0, 0, ArrowSize, ArrowSize);
        return arrows;
    }

    private static UITapIndicator BuildTaps(SceneObject hub)
    {
        var taps = BuildRings(hub, Taps.Name, Style.Lamp);
        taps.LandLayer = hub.AddRect("Rings on the land").Fill().Rect();
        taps.LandLayer.SiblingIndex = 0;
        return taps;
    }

    private static UITapIndicator BuildRings(SceneObject hub, string name, Color color)
    {
        var layer = hub.AddRect(name).Fill();
        layer.Active = false;
        var ring = layer.AddRect<UIRoundedRectangle>("Ring");
        ring.Fill = false;
        ring.BorderWidth = -6;
        ring.Segments = 16;
        ring.Color = color;
        ring.IsHitTarget = false;
        ring.SceneObject.Active = false;
        return layer.Add(new UITapIndicator { Graphic = ring, FreeArea = AddFreeArea(layer) });
    }

    private static UITutorial BuildFinger(SceneObject hub)
    {
        var layer = hub.AddRect(Finger.Name).Fill();
        layer.Active = false;
        var finger = AddPointer(layer, Pointers.Finger, 112, Style.Ink);
        finger.RectTransform.Pivot = Pointers.FingerTip;
        finger.RectTransform.AnchoredPosition = default;
        finger.SceneObject.Active = true;
        // The finger also shows how to press the flags on the land.
        var land = hub.AddRect("Finger on the land").Fill().Rect();
        land.SiblingIndex = hub.GetBelow<UIEntityIcons>(includeOff: true)!.Transform.SiblingIndex + 1;
        return layer.Add(new UITutorial { Pointer = finger, LandLayer = land, FreeArea = AddFreeArea(layer) });
    }

    /// <summary>Adds the area above the bars at the bottom.</summary>
    public static RectTransform AddFreeArea(SceneObject layer) => layer.AddRect("Free").Fill(bottom: Foot).Rect();

    private static Image AddPointer(SceneObject layer, Sprite sprite, float size, Color color)
    {
        var pointer = layer.AddRect<Image>(sprite.Name).At(Corner.C, 0, 0, size, size);
        pointer.Sprite = sprite;
        pointer.Color = color;
        pointer.IsHitTarget = false;
        pointer.SceneObject.Active = false;
        return pointer;
    }
}
