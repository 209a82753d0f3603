using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Rings where something shall be pressed, or was.</summary>
[FrameOrder(FrameOrders.TapRings)]
public sealed partial class UITapIndicator : UIIndicator
{
    private const float ArrowFadeSeconds = 0.3f;

    /// <summary>The radius of the ring's corners, which are as round as those of buttons.</summary>
    private const float CornerRadius = 8;

    /// <summary>Stretched between its anchors. Each ring is a copy of it.</summary>
    public Graphic? Graphic;

    /// <summary>Beneath all plates: where rings around things of the land lie.</summary>
    public RectTransform? LandLayer;

    /// <summary>Points to what lies outside the view.</summary>
    public UIArrowIndicator? ArrowIndicator;

    /// <summary>Where nothing covers the land: what lies under a bar cannot be pressed.</summary>
    public RectTransform? FreeArea;

    private readonly List<Instance> _instances = [];
    private Transform? _home;

    public enum Modes
    {
        /// <summary>Again and again, until it is removed.</summary>
        Continual = 0,

        /// <summary>Once.</summary>
        Burst = 1,
    }

    /// <summary>One marker.</summary>
    public sealed class Instance
    {
        public Graphic? Graphic;
        public UIArrowIndicator.Instance? ArrowInstance;

        /// <summary>Its time is the age of the marker.</summary>
        public TimedEvent<GenericTarget> Target;

        public Modes Mode;

        /// <summary>Cannot be pointed at now.</summary>
        internal bool IsOutOfSight;

        internal bool IsOnLand;
    }

    public Instance AddTarget(GenericTarget target)
    {
        var isOnLand = FindElement(target) is null;
        var marker =
            new Instance { Target = target, IsOnLand = isOnLand,
                Graphic = Graphic?.Instantiate(isOnLand && LandLayer is { } land ? land : Transform, enable: true) };
        if (ArrowIndicator is not null && isOnLand)
            marker.ArrowInstance = ArrowIndicator.CreateTarget(target);
        // It has no place yet.
        marker.Graphic?.Color = marker.Graphic.Color.SetA(0);
        _instances.Add(marker);
        SceneObject.Active = true;
        return marker;
    }

    /// <summary>One ring over a part of a page.</summary>
    public Instance ShowPulse(RectTransform element)
    {
        Transform.JoinPageOf(element, ref _home);
        var marker = AddTarget(element);
        marker.Mode = Modes.Burst;
        return marker;
    }

    public void RemoveTarget(Instance? marker)
    {
        // A burst may have ended by itself.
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

    /// <summary>The only one from now on.</summary>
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

    /// <summary>It stays where it is, whatever becomes of its target.</summary>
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
        // A circle about a thing.
        if (ring is UIRoundedRectangle { RectTransform.Rect: var rect } rounded)
            rounded.SetRadiiUniform(marker.IsOnLand ? MathF.Min(rect.Width, rect.Height) / 2 : CornerRadius + growth);
        ring.Color = ring.Color.SetA(marker.IsOutOfSight ? 0 : alpha);
    }

    /// <summary>How far the ring has grown, and how much of it is seen. It widens faster and faster, fades and rests a moment.</summary>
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
