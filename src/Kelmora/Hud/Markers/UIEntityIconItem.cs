using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>An icon that stands over something in the world. Get one from <see cref="UIEntityIcons"/>.</summary>
public sealed class UIEntityIconItem : Component
{
    private const float BobbleSize = 0.1f;
    private const float BobbleSpeed = 20;

    public Image? Icon;

    /// <summary>Below the icon. It is white where a mission waits for later, as on the map.</summary>
    public Image? Disc;

    /// <summary>Added to the place of what it stands over, in the world.</summary>
    [NotAuthored] public Vector3 Offset;

    private TimedEvent<Animations> _animation;

    public enum Animations
    {
        None = 0,
        ScaleBobble = 1,
    }

    /// <summary>What it stands over; none once it was given back.</summary>
    public GenericTarget Target { get; internal set; }

    /// <summary>It is seen only while this holds; none is always.</summary>
    public Func<bool>? Enabler { get; internal set; }

    /// <summary>What it was made from.</summary>
    internal UIEntityIconItem? Source;

    /// <summary>One for each who asked for it and has not given it back; none where the template's own will do.</summary>
    internal readonly List<Sprite?> Pictures = [];

    /// <summary>The place in the world at which it was put last; none while it was out of sight.</summary>
    internal Vector3? SeenAt;

    /// <summary>Where it stands unless something is in its way.</summary>
    internal Vector2 Home;

    public float AnimationTime => _animation.TimeSinceEvent;

    public void SetAnimation(Animations kind)
    {
        _animation.Set(kind);
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>The latest that anybody wants. Who asks for nothing of his own leaves it as another holder wants it.</summary>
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
