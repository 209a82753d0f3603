namespace Kelmora.Engine.Interface;

partial class RectTransform
{
    internal override void CopyPlacement(Transform source)
    {
        if (source is RectTransform other)
        {
            _anchorMin = other._anchorMin;
            _anchorMax = other._anchorMax;
            _pivot = other._pivot;
            _anchoredPosition = other._anchoredPosition;
            _sizeDelta = other._sizeDelta;
            _depth = other._depth;
        }
        LocalRotation = source.LocalRotation;
        LocalScale = source.LocalScale;
        MarkMoved();
    }

    /// <summary>
    /// Called by the layout above to place the rectangle on one axis, measured from the parent's upper left corner.
    /// When the size is null, it keeps its own.
    /// </summary>
    internal void PlaceInLayout(int axis, float start, float? size)
    {
        var (anchor, pivot) = axis == 0 ? (0, _pivot.X) : (1, _pivot.Y);
        var length = size ?? SettledRect.Size[axis];
        var at = axis == 0 ? start + length * pivot : -start - length * (1 - pivot);
        if (_anchorMin[axis] == anchor && _anchorMax[axis] == anchor && _anchoredPosition[axis] == at && _sizeDelta[axis] == length)
            return;
        _anchorMin[axis] = _anchorMax[axis] = anchor;
        _anchoredPosition[axis] = at;
        _sizeDelta[axis] = length;
        MarkMoved();
    }

    /// <summary>Sets the size on one axis; the pivot stays where it is.</summary>
    internal void ResizeInLayout(int axis, float size)
    {
        var delta = size - SettledRect.Size[axis];
        if (delta == 0)
            return;
        _sizeDelta[axis] += delta;
        MarkMoved();
    }

    protected override void OnMoved()
    {
        _isStale = true;
        PlacementVersion++;
        PageChanges.Count++;
        if (Layout is not null || Fit is not null)
            Layouts.MayHaveResized(this);
    }

    protected override void OnChildrenChanged()
    {
        PageChanges.Count++;
        Layouts.Mark(this);
    }

    protected override void OnParentChanged() => PageChanges.Count++;

    protected internal override void OnLiveChanged()
    {
        CameAt = Clock.UnscaledNow;
        PageChanges.Count++;
        Layouts.MarkAbove(this);
    }

    protected internal override void OnComponentAdded(Component component)
    {
        switch (component)
        {
            case Graphic graphic:
                if (Graphic.IsAlive())
                    throw new InvalidOperationException($"{Name} has a graphic already: {Graphic.GetType().Name}.");
                Graphic = graphic;
                break;
            case Canvas canvas:
                Canvas = canvas;
                break;
            case CanvasGroup group:
                Group = group;
                break;
            case RectMask mask:
                Mask = mask;
                break;
            case LayoutGroup layout:
                Layout = layout;
                break;
            case FitToContent fit:
                Fit = fit;
                break;
        }
    }
}
