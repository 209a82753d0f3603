using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Parts that slide to one place when it is activated, and back: a bridge, a lift, a barrier.</summary>
public class EActivatableBridge : ActivatableEntity
{
    public TransformTarget[] Targets = [];
    public SceneObject? WhenActivated;
    public SceneObject? WhenDeactivated;
    public AudioClipBundle? SoundActivation;

    /// <summary>The share of the way that is done, by the seconds since the switch. At 1 the parts have arrived.</summary>
    public Curve ActivationCurve = Curve.Line(0, 0, 1, 1);

    private TimedEvent _activation;
    private UpdateBinding _updateBinding;

    /// <summary>A part and its two places, both in local coordinates.</summary>
    public record struct TransformTarget(Transform Target, Vector3 ActivePosition, Vector3 DeactivePosition);

    /// <summary>Moves all parts toward where they belong, by a share of the way that is left.</summary>
    public void UpdatePosition(float lerp)
    {
        foreach (var (target, active, deactive) in Targets)
            target.LocalPosition = Vector3.Lerp(target.LocalPosition, IsActivated ? active : deactive, Scalar.Clamp01(lerp));
    }

    public void UpdateEnableds()
    {
        if (WhenActivated.IsAlive())
            WhenActivated.Active = IsActivated;
        if (WhenDeactivated.IsAlive())
            WhenDeactivated.Active = !IsActivated;
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        UpdateEnableds();
        if (!isUserAction)
        {
            UpdatePosition(1);
            _updateBinding.Dispose();
            return;
        }
        _activation.Set();
        SoundActivation.Begin().SetPosition(Position).Play();
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, Move);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdatePosition(1);
        UpdateEnableds();
    }

    protected override void OnDestroy()
    {
        _updateBinding.Dispose();
        base.OnDestroy();
    }

    private void Move()
    {
        var time = _activation.TimeSinceEvent;
        var share = Easing.MakeStateful(ActivationCurve.Evaluate(time - Clock.FrameTime), ActivationCurve.Evaluate(time));
        UpdatePosition(share);
        if (share >= 1)
            _updateBinding.Dispose();
    }
}
