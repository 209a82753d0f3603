using Kelmora.Bases;
using Kelmora.Engine.Devices;

namespace Kelmora.Input;

/// <summary>Moves through the views of the open base by swipes up and down, which snap to the next view.</summary>
public class UXCameraControlsSegment : UXGameInteraction
{
    // The seconds that are used to convert the pointer's speed to views per second.
    private const float FlickSeconds = 0.1f;

    private const float ViewsPerScreen = 3;
    private const float MostOvershoot = 0.5f;

    private VelocityData _velocity;

    /// <summary>The base whose views the gesture moves through.</summary>
    public BaseSegment? Segment { get; private set; }

    private BaseSegmentStages? Stages => Segment.IsAlive() && Segment.Stages is { Stages.Length: > 0 } stages ? stages : null;

    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) =>
        PlayDispatcher.PlayUI?.GetActiveComponent() is BaseSegment { Stages.Stages.Length: > 0 };

    public override bool OnBegin(Performance performance)
    {
        Segment = PlayDispatcher.PlayUI?.GetActiveComponent() as BaseSegment;
        _velocity = VelocityData.Still;
        return Stages is not null;
    }

    public override void OnUpdate(Performance performance)
    {
        if (Stages is not { } stages || IsTapOnTheWay(stages, performance))
            return;
        var idF = GetInterpolationDelta(stages, performance.PositionDown, performance.PositionCurrent);
        if (Clock.UnscaledFrameTime > 0)
            _velocity.Update((performance.PositionCurrent - performance.PositionPrevious) / Clock.UnscaledFrameTime);
        stages.SetStageIdF(idF);
    }

    public override void OnCancel(Performance performance) => OnEnd(performance);

    /// <summary>Goes to the nearest view, or after a flick to the next one.</summary>
    public override void OnEnd(Performance performance)
    {
        if (Stages is not { } stages || IsTapOnTheWay(stages, performance))
            return;
        var current = stages.CurrentStageId;
        float idF = stages.CurrentStageIdF, target = MathF.Round(idF);
        var speed = (GetInterpolationDelta(stages, performance.PositionDown, performance.PositionDown + _velocity.Value * FlickSeconds) - current)
            / FlickSeconds;
        if (MathF.Abs(_velocity.Value.Y) > InputState.DotsPerInch + MathF.Abs(_velocity.Value.X))
        {
            var start = MathF.Abs(current - idF) <= 1 ? current : idF + MathF.Sign(current - idF);
            target = MathF.Round(start + (speed < 0 ? -1 : 1));
        }
        stages.SetCurrentStage(Math.Clamp((int)target, 0, stages.Stages.Length - 1));
        stages.SetStageIdV(speed);
    }

    /// <summary>
    /// The view that a swipe leads to, with fractions between views. Up leads to the previous one, down to the next.
    /// </summary>
    public static float GetInterpolationDelta(BaseSegmentStages stages, Vector2 spos0, Vector2 spos1) => Math.Clamp(
        stages.CurrentStageId + ViewsPerScreen * (spos0.Y - spos1.Y) / InputState.ScreenHeight, -MostOvershoot, stages.Stages.Length - 1 + MostOvershoot);

    /// <summary>A tap doesn't stop a view that goes to another stage.</summary>
    private static bool IsTapOnTheWay(BaseSegmentStages stages, Performance performance) =>
        stages.IsOnItsWay && performance.AverageDrag < UXGameInteractionDispatcher.TapTravel;

    /// <summary>
    /// The recent speed of the pointer: the highest of the last moments, or 0 if it has rested since.
    /// </summary>
    public struct VelocityData
    {
        private const float FadeSeconds2 = 0.01f;

        public static VelocityData Still => new() { UpdateTime = float.MinValue };

        /// <summary>The speed, in pixels per second.</summary>
        public Vector2 Value { get; private set; }
        public float UpdateTime { get; private set; }
        public int NoDeltaFrame { get; private set; }

        public void Update(Vector2 delta)
        {
            if (delta.LengthSquared() < 1e-10f)
            {
                if (NoDeltaFrame == 0)
                    NoDeltaFrame = Clock.FrameCount;
                if (Clock.FrameCount - NoDeltaFrame <= 1)
                    return;
            }
            else
            {
                NoDeltaFrame = 0;
            }
            var age = Clock.Time - UpdateTime;
            if (delta.LengthSquared() >= Value.LengthSquared() * Scalar.Clamp01(1 - age * age / FadeSeconds2))
            {
                Value = delta;
                UpdateTime = Clock.Time;
            }
        }
    }
}
