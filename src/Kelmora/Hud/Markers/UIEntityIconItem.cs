using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>An icon over an object in the world. Get one from <see cref="UIEntityIcons"/>.</summary>
public sealed class UIEntityIconItem : Component
{
    private const float BobbleSize = 0.1f;
    private const float BobbleSpeed = 20;

    public Image? Icon;

    /// <summary>The disc below the icon. It is white while it marks a mission for later, as on the map.</summary>
    public Image? Disc;

    /// <summary>Added to the place of the target, in the world.</summary>
    [NotAuthored] public Vector3 Offset;

    private TimedEvent<Animations> _animation;

    public enum Animations
    {
        None = 0,
        ScaleBobble = 1,
    }

    /// <summary>The target that the icon stands over; default once the icon was given back.</summary>
    public GenericTarget Target { get; internal set; }

    /// <summary>The icon is shown only while this returns true; null to show it always.</summary>
    public Func<bool>? Enabler { get; internal set; }

    /// <summary>The template that this icon is a copy of.</summary>
    internal UIEntityIconItem? Source;

    /// <summary>The pictures that were requested, one for each owner; null for that of the template.</summary>
    internal readonly List<Sprite?> Pictures = [];

    /// <summary>The place in the world where the icon was last drawn; null while it was hidden.</summary>
    internal Vector3? SeenAt;

    /// <summary>The place of the icon on the screen, before it is moved away from plates and other icons.</summary>
    internal Vector2 Home;

    /// <summary>When a plate or another icon last left no room for this one.</summary>
    internal double CrowdedAt = double.MinValue;

    public float AnimationTime => _animation.TimeSinceEvent;

    public void SetAnimation(Animations kind)
    {
        _animation.Set(kind);
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>Shows the picture that was requested last, or that of the template when no owner has requested one.</summary>
    internal void ShowPicture() => Icon?.Sprite = Pictures.FindLast(static picture => picture is not null) ?? Source?.Icon?.Sprite;

    internal void Animate()
    {
        Disc?.Color = UITapIndicator.IsForLater(Target) ? Color.White : Source!.Disc!.Color;
        if (_animation.Value != Animations.ScaleBobble)
            return;
        var beat = AnimationTime - MathF.Floor(AnimationTime);
        Transform.LocalScale = new(1 + (1 - beat) * (1 - beat) * BobbleSize * MathF.Sin(BobbleSpeed * beat));
    }
}
