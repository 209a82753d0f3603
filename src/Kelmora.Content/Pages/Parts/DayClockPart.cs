/*
 * Builds the sky button and the panel that it opens with the times of day and night. Build makes
 * the hidden panel first, then the button and its hint, and hands all of them to a UIDayClock. The
 * clock fills the texts, and a press on the button calls its ToggleVisible.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Places;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>A small window with the sky. A press on it tells when the day and the night begin.</summary>
internal static class DayClockPart
{
    private const float Size = 64;

    private const float SignSize = 40;

    public static void Build(SceneObject view)
    {
        var slide = view.AddRect("Day").At(Corner.TR, 0, 96, 384, 152);
        slide.Active = false;
        // With the pivot at the left edge, the panel's horizontal position is that of its left
        // side, although it is anchored at the right.
        slide.Rect().Pivot = new(0, 1);
        var box = slide.AddPanel("Panel", Style.Solid).Fill(right: Style.Margin).SceneObject;
        var phase = box.AddName("{{CName}}", Style.Large).At(Corner.TL, 24, 14, 130, 56);
        box.AddText($"A day: {Daylight.MinutesPerDay} min", Style.Small, Style.Quiet, new(1, 0.5f)).At(Corner.TR, 24, 14, 200, 56);
        var (next, nextTime) = AddRow(box, "N", 80);
        var (last, lastTime) = AddRow(box, "C", 112);

        var window = view.AddIconButton("Clock", Icons.Sun).At(Corner.TR, 96, Style.Margin, Size, Size).Reaching();
        var sign = (Image)window.Labels[0];
        // The pivot lies 0.15 * 40 = 6 below the icon, so a turn swings the icon along an arc
        // instead of spinning it in place.
        sign.At(Corner.C, 0, 2, SignSize, SignSize).RectTransform.WithPivot(new(0.5f, -0.15f));
        // The button lets go of the icon, which the clock takes over with its own colours. This
        // must come after the icon is read from the labels.
        window.Labels.Clear();
        window.SceneObject.Add<UIWhenNeeded>();
        var hint =
            window.SceneObject.Add(new UIHint
            {
                Title = "Day and night", Text = "By night more sleepers walk. In a wave the beacon lights the land.",
                Icon = Icons.Moon
            });
        var clock = view.Add(new UIDayClock
        {
            Icon = sign, Sun = Icons.Sun, Moon = Icons.Moon, Panel = slide.Rect(), Key = window.SceneObject, Hint = hint,
            DayColor = Style.Lamp, NightColor = Color.Hex(0x9CC8E8),
            DynamicText = new(phase, next, nextTime, last, lastTime),
            PhaseEffects = [new(Style.FindSound("daybreak")), new(Style.FindSound("nightfall"))],
        });
        window.Clicked += clock.ToggleVisible;
    }

    /// <summary>
    /// Doubled braces stand for single ones, so phase "N" gives the placeholders {{NEdge}} and
    /// {{NTime}}, which DynamicText expects.
    /// </summary>
    private static (Text Name, Text Time) AddRow(SceneObject box, string phase, float top) =>
        (box.AddNote($"{{{{{phase}Edge}}}} in").AlongTop(30, 24, 120, top),
            box.AddName($"{{{{{phase}Time}}}}", Style.Small, side: Corner.R).AlongTop(30, 240, 24, top));
}
