namespace Kelmora.Gui;

partial class GUITabManager
{
    // Anchors that are closer than this, in the direction in which the frame opens, count as one point.
    private const float FixedSpan = 0.1f;

    /// <summary>The layout of the frame when a page is open; with null, of the closed frame.</summary>
    private protected LayoutValues GetArrangement(UIPage? page)
    {
        var result = new LayoutValues(Frame)
        {
            AnchorMin = _initialAnchor.Min,
            AnchorMax = _initialAnchor.Max,
            OffsetMin = _initialOffset.Min + MarginOffets.Min,
            OffsetMax = _initialOffset.Max + MarginOffets.Max,
        };
        var open = Open;
        if (MathF.Abs(Vector2.Dot(_initialAnchor.Size, open)) < FixedSpan)
            ArrangeFixed(ref result, page, open);
        else
            ArrangeStretched(ref result, page, open);
        return result;
    }

    private static (Vector2 Min, Vector2 Max) AnchorsOf(UIPage page) =>
        page is UITab { RTInfo: { } info } ? (info.AnchorMin, info.AnchorMax) : (page.rectTransform.AnchorMin, page.rectTransform.AnchorMax);

    private static bool IsFixed(UIPage page, Vector2 open) =>
        AnchorsOf(page) is var (min, max) && MathF.Abs(Vector2.Dot(open, max - min)) < FixedSpan;

    /// <summary>Gives a frame at an edge of the screen the size of the page; without a page, no size.</summary>
    private void ArrangeFixed(ref LayoutValues result, UIPage? page, Vector2 open)
    {
        var isAtFarEdge = Vector2.Dot((Frame.AnchorMin + Frame.AnchorMax) / 2 - new Vector2(0.5f), open) >= 0;
        if (page is null)
        {
            var size = ParentRect.Size * _initialAnchor.Size + _initialOffset.Size;
            if (isAtFarEdge)
                result.OffsetMin += Vector2.Abs(open) * size;
            else
                result.OffsetMax -= open * size;
        }
        else if (IsFixed(page, open))
        {
            var size = page.rectTransform.Size;
            if (isAtFarEdge)
                result.OffsetMin += Vector2.Abs(open) * (result.OffsetMax - result.OffsetMin) - open * size;
            else
                result.OffsetMax += open * (result.OffsetMin + size - result.OffsetMax);
        }
    }

    /// <summary>
    /// Moves a frame as large as the screen so that the page within it is visible; without a page, out of view.
    /// </summary>
    private void ArrangeStretched(ref LayoutValues result, UIPage? page, Vector2 open)
    {
        if (page is null)
        {
            result.AnchorMin -= open;
            result.AnchorMax -= open;
            result.OffsetMin -= open * _initialOffset.Size;
            result.OffsetMax -= open * _initialOffset.Size;
            return;
        }
        if (!IsFixed(page, open))
            return;
        var (min, max) = AnchorsOf(page);
        var (low, high) = (_initialOffset.Min, _initialOffset.Max);
        for (var axis = 0; axis < 2; axis++)
        {
            if (open[axis] == 0)
                continue;
            result.AnchorMin[axis] = 1 - min[axis];
            result.AnchorMax[axis] = 1 - max[axis];
            result.OffsetMin[axis] = Scalar.Lerp(low[axis], high[axis], 1 - min[axis]) - page.rectTransform.OffsetMax[axis];
            result.OffsetMax[axis] = Scalar.Lerp(low[axis], high[axis], 1 - max[axis]) - page.rectTransform.OffsetMin[axis];
        }
    }

    private protected Rect ParentRect => (Frame.Parent as Engine.Interface.RectTransform)?.Rect ?? default;

    private void LerpToRT(ref LayoutValues layout, UIPage? page, TabEasings ease, float step)
    {
        if (ease is TabEasings.ScaleIn or TabEasings.ScaleOut)
            layout.Scale += (new Vector2(ease == TabEasings.ScaleIn ? 1 : 0) - layout.Scale) * step;
        else
            layout.MoveTo(GetArrangement(page), Open, step);
    }
}
