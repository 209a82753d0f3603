/*
 * Slides the old tab out and the new one in, and moves the marker and the title along. Step gets
 * the slide parameters once per frame and hands them to UpdateTabSiblingSlide and UpdateTitle.
 * Places are worked out anew from the time since the change, not added up, so a skipped frame does
 * no harm. A page's activation is 0 in its place and -1 or 1 when it is fully out.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class GUITabManager
{
    private const float LongSlide = 0.3f;

    /// <summary>
    /// -1 when the new tab comes later than the old one, 1 when it comes earlier, 0 when the frame opens or closes.
    /// </summary>
    private int GetSlideDirection()
    {
        // This also holds when both are null; UpdateTabSlide then ignores the missing page.
        if (Active == LastActive)
            return -1;
        if (!Active.IsAlive() || !LastActive.IsAlive())
            return 0;
        return LastActive.Transform.SiblingIndex < Active.Transform.SiblingIndex ? -1 : 1;
    }

    private SlideParameters GetSlideParameters()
    {
        // The overrides run even when the direction is 0, and that of the active tab comes last,
        // so it has the final word.
        var direction = GetSlideDirection();
        var slide = direction == 0 ? default : OffsetSlide with { Direction = OffsetSlide.Direction * direction };
        (LastActive as UITab)?.GetSlideOverride(ref slide);
        (Active as UITab)?.GetSlideOverride(ref slide);
        return slide;
    }

    private void UpdateTabSiblingSlide(in SlideParameters slide, float time)
    {
        if (slide.Direction != default)
        {
            var along = Easing.PowerInOut(0, 1, 3, slide.Duration > 0 ? Scalar.Clamp01(time / slide.Duration) : 1);
            if (Active == LastActive)
            {
                // The tab slides out, and comes back from the other side.
                UpdateTabSlide(Active, slide, along < 0.5f ? 2 * along : 2 * (along - 1));
            }
            else
            {
                // The two stay one activation apart. For a later tab and a direction of (1, 0),
                // the old one shifts from 0 to -1, to the left, while the new one comes from 1 to
                // 0.
                UpdateTabSlide(LastActive, slide, along);
                UpdateTabSlide(Active, slide, along - 1);
            }
        }
        UpdateMarker(time);
    }

    private void UpdateTabSlide(UIPage? page, in SlideParameters slide, float activation)
    {
        if (!page.IsAlive())
            return;
        var isVisible = activation is > -1 and < 1;
        if (page.SceneObject.Active != isVisible)
        {
            // The active page is only switched off, since at -1 it is still to come in. A page
            // that has left also gets its anchors back.
            if (isVisible || page == Active)
                page.SceneObject.Active = isVisible;
            else
                Rest(page);
        }
        if (!isVisible)
            return;

        var (min, max) = page is UITab { RTInfo: { } info } ? (info.AnchorMin, info.AnchorMax) : (Vector2.Zero, Vector2.One);
        // A page higher than the frame has to go further to be out of view: 900 in a frame of 600
        // shifts by 1.5. The inner maximum avoids a division by zero.
        var sizes = MathF.Max(page.rectTransform.Size.Y / MathF.Max(Frame.Size.Y, 1), 1);
        var shift = slide.Direction * activation * sizes;
        page.rectTransform.SetAnchors(min + shift, max + shift);
        if (page is not UITab { TabConfig: { Title: { } title } config })
            return;
        title.RectTransform.Pivot = new Vector2(0.5f) + slide.Direction * activation + ScrollCorrection(slide, config.ScrollRect);
        title.Color = title.Color.SetA(1 - MathF.Abs(activation));
    }

    /// <summary>Hides a tab that has slid out, and resets its anchors.</summary>
    private static void Rest(UIPage page)
    {
        page.Disable();
        if (page is UITab { RTInfo: { } info })
            page.rectTransform.SetAnchors(info.AnchorMin, info.AnchorMax);
    }

    private static Vector2 ScrollCorrection(in SlideParameters slide, ScrollView? scroll) =>
        slide.Direction.Y == 0 && scroll is { Content: { } content } ? new(0, -0.003f * content.OffsetMax.Y) : default;

    private void UpdateMarker(float time)
    {
        if (!SelectedMarker.IsAlive())
            return;
        var button = (Active as UITab)?.TabConfig.Button;
        SelectedMarker.SceneObject.Active = button.IsAlive();
        if (!button.IsAlive())
            return;
        var at = button.Transform.Position;
        var from = (LastActive as UITab)?.TabConfig.Button is { } last && last.IsAlive() ? last.Transform.Position : at;
        // The easing runs from -1 to 0, so with buttons at 100 and 300 the marker starts at 300 -
        // 200 = 100 and ends at 300.
        SelectedMarker.Position = at + (at - from) * Easing.PowerOut(-1, 0, 3, Scalar.Clamp01(time / MarkerDuration));
    }

    private void UpdateTitle(in SlideParameters slide, float time)
    {
        if (TXT_Title is null)
            return;
        var along = slide.Duration == 0 ? 0 : Scalar.Clamp01(time / slide.Duration);
        // In a long slide, the old title disappears before the new one comes.
        var isLong = slide.Duration > LongSlide;
        // A long slide runs from -1 to 1: the old title fades to 0.3 until the middle, where the
        // text changes and the new one rises from there. A short one runs from 0 to 1 and shows
        // the new text at once.
        var place = isLong ? 2 * along - 1 : along;
        if (place >= 0)
            TXT_Title.Value = Active?.Name ?? "";
        var isNew = Active is not null && Active != LastActive;
        TXT_Title.Color = TXT_Title.Color.SetA(isNew && slide.Duration > 0 ? Easing.PowerOut(isLong ? 0.3f : 0, 1, 2, MathF.Abs(place)) : 1);
        TXT_Title.RectTransform.Pivot = new Vector2(0.5f)
            + slide.Direction * MathF.Sign(place) * Easing.PowerOut(0.2f, 0, 3, MathF.Abs(place))
            + ScrollCorrection(slide, (Active as UITab)?.TabConfig.ScrollRect);
    }
}
