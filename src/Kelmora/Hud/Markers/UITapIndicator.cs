using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Rings around things that the player should click, or has clicked.</summary>
[FrameOrder(FrameOrders.TapRings)]
public sealed partial class UITapIndicator : UIIndicator
{
    private const float ArrowFadeSeconds = 0.3f;

    /// <summary>The radius of the ring's corners, which is that of buttons.</summary>
    private const float CornerRadius = 8;

    /// <summary>The template of a ring, which is stretched between its anchors.</summary>
    public Graphic? Graphic;

    /// <summary>The layer for rings around objects in the world, below all plates.</summary>
    public RectTransform? LandLayer;

    /// <summary>The arrows that point to targets outside the view.</summary>
    public UIArrowIndicator? ArrowIndicator;

    /// <summary>The part of the screen where nothing covers the land, so that targets can be clicked.</summary>
    public RectTransform? FreeArea;

    private readonly List<Instance> _instances = [];
    private Transform? _home;

    public enum Modes
    {
        /// <summary>The ring pulses until it is removed.</summary>
        Continual = 0,

        /// <summary>The ring pulses once.</summary>
        Burst = 1,
    }

    /// <summary>One ring.</summary>
    public sealed class Instance
    {
        public Graphic? Graphic;
        public UIArrowIndicator.Instance? ArrowInstance;

        /// <summary>The target. Its event time is when the ring was added.</summary>
        public TimedEvent<GenericTarget> Target;

        public Modes Mode;

        /// <summary>True while the target can't be clicked, so that the ring is hidden.</summary>
        internal bool IsOutOfSight;

        internal bool IsOnLand;
    }

    public Instance AddTarget(GenericTarget target)
    {
        var isOnLand = FindElement(target) is null;
        var marker =
            new Instance
            {
                Target = target, IsOnLand = isOnLand,
                Graphic = Graphic?.Instantiate(isOnLand && LandLayer is { } land ? land : Transform, enable: true)
            };
        if (ArrowIndicator is not null && isOnLand)
            marker.ArrowInstance = ArrowIndicator.CreateTarget(target);
        // The ring is invisible until it has been placed.
        marker.Graphic?.Color = marker.Graphic.Color.SetA(0);
        _instances.Add(marker);
        SceneObject.Active = true;
        return marker;
    }

    /// <summary>Lets a ring pulse once around a part of a page.</summary>
    public Instance ShowPulse(RectTransform element)
    {
        Transform.JoinPageOf(element, ref _home);
        var marker = AddTarget(element);
        marker.Mode = Modes.Burst;
        return marker;
    }

    public void RemoveTarget(Instance? marker)
    {
        // A ring that pulses once may have been removed already.
        if (marker is null || !_instances.Remove(marker))
            return;
        ArrowIndicator?.RemoveTarget(ref marker.ArrowInstance);
        marker.Graphic?.SceneObject.Destroy();
        marker.Target.Clear();
        if (_instances.Count == 0)
            SceneObject.Active = false;
    }

    public void RemoveTarget(ref Instance? marker)
    {
        RemoveTarget(marker);
        marker = null;
    }

    /// <summary>Removes all rings, and adds one for a target.</summary>
    public void SetTarget(GenericTarget target)
    {
        ClearTargets();
        AddTarget(target);
    }

    public void ClearTargets()
    {
        while (_instances is [.., var last])
            RemoveTarget(last);
    }

    /// <summary>Keeps a ring at its present place, even if its target moves or is gone.</summary>
    public void MakeConcrete(Instance marker)
    {
        UpdateAnchor(marker);
        marker.Target.SetNoNotify(GenericTarget.None);
    }

    protected override void OnAfterFrame()
    {
        if (!CameraManager.FindMainCamera().IsAlive())
            return;
        for (var i = _instances.Count - 1; i >= 0; i--)
        {
            var marker = _instances[i];
            UpdateAnchor(marker);
            var age = marker.Target.TimeSinceEvent;
            if (marker.Graphic is { } ring)
                Animate(ring, marker, age);
            if (marker.ArrowInstance is { } arrow)
                arrow.Alpha = Scalar.Clamp01(age / ArrowFadeSeconds);
            if (marker.Mode == Modes.Burst && age >= 1)
                RemoveTarget(marker);
        }
    }

    private static void Animate(Graphic ring, Instance marker, float age)
    {
        var (growth, alpha) = marker.Mode == Modes.Burst ? GetBurst(age) : GetBeat(age);
        ring.RectTransform.SetOffsets(new(-growth), new(growth));
        // A ring around an object in the world is a circle.
        if (ring is UIRoundedRectangle { RectTransform.Rect: var rect } rounded)
            rounded.SetRadiiUniform(marker.IsOnLand ? MathF.Min(rect.Width, rect.Height) / 2 : CornerRadius + growth);
        ring.Color = ring.Color.SetA(marker.IsOutOfSight ? 0 : alpha);
    }

    /// <summary>The growth of the ring and its opacity. The ring grows faster and faster, fades, and pauses a moment.</summary>
    private static (float Growth, float Alpha) GetBeat(float age)
    {
        const float seconds = 1.5f;
        var beat = age / seconds;
        beat = MathF.Min((beat - MathF.Floor(beat)) * 1.2f, 1);
        var fade = Scalar.Clamp01((beat - 0.3f) / 0.7f);
        return (Easing.PowerIn(3, 50, 4, beat), Scalar.Clamp01(beat / 0.2f) * Easing.PowerInOut(1, 0, 3, fade));
    }

    private static (float Growth, float Alpha) GetBurst(float age)
    {
        var beat = Scalar.Clamp01(age);
        var fade = Scalar.Clamp01((beat - 0.1f) / 0.9f);
        return (Easing.PowerOut(3, 80, 1, beat), Scalar.Clamp01(beat / 0.1f) * Easing.PowerOut(1, 0, 3, fade));
    }
}
