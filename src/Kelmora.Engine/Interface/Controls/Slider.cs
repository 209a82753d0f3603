namespace Kelmora.Engine.Interface;

/// <summary>A control for choosing a number by dragging a handle from left to right.</summary>
public class Slider : Control, IBeginDragHandler, IDragHandler
{
    /// <summary>The bar from the left end to the value. Its right anchor is set within its parent.</summary>
    [Authored]
    public RectTransform? Fill { get; set => Change(ref field, value); }

    /// <summary>The handle at the value. The rectangle of its parent is the range in which it moves.</summary>
    [Authored]
    public RectTransform? Handle { get; set => Change(ref field, value); }

    [Authored] private float _value;

    [field: Authored]
    public event Action<float>? Changed;

    [Authored]
    public float Min { get; set => Change(ref field, value); }

    [Authored]
    public float Max { get; set => Change(ref field, value); } = 1;

    [Authored]
    public bool IsWhole { get; set => Change(ref field, value); }

    public float Value
    {
        get => _value;
        set
        {
            if (SetWithoutEvent(value))
                Changed?.Invoke(_value);
        }
    }

    /// <summary>The value as a fraction of the way from <see cref="Min"/> to <see cref="Max"/>.</summary>
    public float Fraction
    {
        get => Scalar.InverseLerp(Min, Max, _value);
        set => Value = Scalar.Lerp(Min, Max, value);
    }

    /// <summary>
    /// Sets the nearest allowed value without raising <see cref="Changed"/>. Returns false when the slider already had
    /// it.
    /// </summary>
    public bool SetWithoutEvent(float value)
    {
        value = Math.Clamp(IsWhole ? MathF.Round(value) : value, MathF.Min(Min, Max), MathF.Max(Min, Max));
        if (_value == value || float.IsNaN(value))
            return false;
        _value = value;
        ShowValue();
        return true;
    }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        pointer.UsesDragThreshold = false;
        Follow(pointer);
    }

    public virtual void OnBeginDrag(PointerEvent pointer) { }

    public virtual void OnDrag(PointerEvent pointer) => Follow(pointer);

    protected override void OnEnable()
    {
        base.OnEnable();
        ShowValue();
    }

    private void Follow(PointerEvent pointer)
    {
        var way = Handle?.Parent as RectTransform ?? RectTransform;
        if (!pointer.OperatesControls || !IsInteractable || pointer.PressHit.Canvas is not { } canvas
            || !canvas.ScreenToLocal(way, pointer.Position, out var local))
            return;
        var rect = way.Rect;
        if (rect.Width > 0)
            Fraction = (local.X - rect.XMin) / rect.Width;
    }

    private void ShowValue()
    {
        var fraction = Fraction;
        if (Fill is not null)
            Fill.AnchorMax = Fill.AnchorMax with { X = fraction };
        if (Handle is not null)
            Handle.SetAnchors(Handle.AnchorMin with { X = fraction }, Handle.AnchorMax with { X = fraction });
    }

    private void Change<T>(ref T field, T value)
    {
        field = value;
        SetWithoutEvent(_value);
        ShowValue();
    }
}
