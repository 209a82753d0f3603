using Kelmora.Engine.Interface;

namespace Kelmora.Foundation;

/// <summary>
/// Remembers where a rectangle of the interface was when this object was created, to move and fade it from there.
/// </summary>
public sealed class RectTransformInfo(RectTransform transform)
{
    public RectTransform Transform { get; } = transform;
    public CanvasGroup? Group { get; } = transform.SceneObject.Get<CanvasGroup>();
    public Vector2 OffsetMin { get; } = transform.OffsetMin;
    public Vector2 OffsetMax { get; } = transform.OffsetMax;
    public Vector2 AnchorMin { get; } = transform.AnchorMin;
    public Vector2 AnchorMax { get; } = transform.AnchorMax;
    public Vector2 Pivot { get; } = transform.Pivot;

    /// <summary>
    /// How far the centre of the rectangle has moved since then. Setting it moves the rectangle and keeps its size.
    /// </summary>
    public Vector2 Offset
    {
        get => (Transform.OffsetMin + Transform.OffsetMax - OffsetMin - OffsetMax) * 0.5f;
        set
        {
            var shift = value - Offset;
            Transform.SetOffsets(Transform.OffsetMin + shift, Transform.OffsetMax + shift);
        }
    }

    public float Depth
    {
        set => Transform.LocalPosition = Transform.LocalPosition with { Z = value };
    }

    /// <summary>The opacity of the rectangle's canvas group. Without a group, setting it does nothing.</summary>
    public float Alpha
    {
        set
        {
            if (Group.IsAlive())
                Group.Alpha = value;
        }
    }
}
