using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>The views of one base that the player can step through, and the movement between them.</summary>
public sealed class BaseSegmentStages : Component, ICameraProvider, IUpdatable
{
    private const float Acceleration = 20;
    private const float WrongWayLoss = 0.000001f;
    private const float Settled = 0.001f;
    private const float SettledVelocity = 0.01f;
    private const float OvershootShare = 3;

    public BaseSegmentStage[] Stages = [];
    public int CurrentStageId;

    /// <summary>The index of the last stage that the buttons step to.</summary>
    public int MaxStageId = 3;

    /// <summary>The stage that is shown when a wave begins; -1 for none.</summary>
    public int BattleStageId = -1;

    // Set while the view moves to a stage by itself, and cleared while the player drags it.
    private TimedEvent _interpolation;
    private Updatables.Reference _update;

    // What was seen when the view set out for a stage beyond its neighbour; null on other ways.
    private CameraData? _start;

    public event Action? OnStageChanged;

    public BaseSegment? Segment { get; private set; }

    /// <summary>The position of the view between the stages, in stages.</summary>
    public float CurrentStageIdF { get; private set; }

    public float CurrentStageIdV { get; private set; }

    /// <summary>True while the view goes to a stage by itself.</summary>
    public bool IsOnItsWay => _interpolation.IsSet && CurrentStageIdF != CurrentStageId;

    public BaseSegmentStage? CurrentStage => CurrentStageId < 0 || CurrentStageId >= Stages.Length ? null : Stages[CurrentStageId];

    public float Depth => CurrentStage?.GetActiveCamera()?.Depth ?? 0;

    public void Initialise(BaseSegment segment)
    {
        Segment = segment;
        SetCurrentStage(CurrentStageId);
        segment.SetActiveCamera(this);
    }

    /// <summary>
    /// Lets the view go to a stage. It goes straight there, and not through the stages between, which may be much nearer to the
    /// ground than both.
    /// </summary>
    public void SetCurrentStage(int stageId)
    {
        if (stageId != CurrentStageId && (_start is not null || MathF.Abs(stageId - CurrentStageIdF) > 1))
        {
            _start = GetCamera();
            CurrentStageIdF = stageId + MathF.Sign(CurrentStageId - stageId);
        }
        CurrentStageId = stageId;
        if (!_update.IsValid && Segment?.World?.Play is { } play)
            _update = play.OnUpdate.Register(0, this);
        _interpolation.Set();
        foreach (var stage in Stages)
            stage.SetActive((stage.VisibilityByStage >> (stageId & 31) & 1) != 0);
        OnStageChanged.Each(static listener => listener());
    }

    public void SetCurrentStage(BaseSegmentStage stage)
    {
        var index = Array.IndexOf(Stages, stage);
        if (index >= 0)
            SetCurrentStage(index);
    }

    /// <summary>Sets the position of the view while the player drags it.</summary>
    public void SetStageIdF(float idF)
    {
        CurrentStageIdF = idF;
        CurrentStageIdV = 0;
        _start = null;
        _interpolation.Clear();
    }

    /// <summary>Sets the speed of the view, in stages per second, when the player lets go.</summary>
    public void SetStageIdV(float velocity) => CurrentStageIdV = velocity;

    public void QuickenInterpolation(float amount) => _interpolation.SetEventTime(_interpolation.EventTime - 0.25f * amount);

    public static float SoftClamp(float lerp, float pow) => lerp < 0 ? lerp / OvershootShare : lerp;

    public CameraData GetCamera()
    {
        if (CurrentStageIdF == CurrentStageId || Stages.Length < 2)
            return CurrentStage?.GetActiveCamera()?.GetCamera() ?? default;
        if (_start is { } start)
        {
            CameraManager.InterpolateCameras(out var straight, start, CurrentStage?.GetActiveCamera()?.GetCamera() ?? default,
                1 - MathF.Abs(CurrentStageIdF - CurrentStageId));
            return straight;
        }
        var first = Math.Clamp((int)CurrentStageIdF, 0, Stages.Length - 2);
        var t = CurrentStageIdF - first;
        t = t < 0 ? t / OvershootShare : t > 1 ? 1 + (t - 1) / OvershootShare : t;
        var from = Stages[first].GetActiveCamera()?.GetCamera() ?? default;
        var to = Stages[first + 1].GetActiveCamera()?.GetCamera() ?? default;
        CameraManager.InterpolateCameras(out var camera, from, to, t);
        return camera;
    }

    public void OnUpdate()
    {
        if (!_interpolation.IsSet)
        {
            _update.Dispose();
            return;
        }
        var velocity = CurrentStageIdV;
        var position = Easing.VelocityEase(CurrentStageIdF, CurrentStageId, Acceleration, ref velocity, Clock.FrameTime);
        if (MathF.Sign(velocity) * (position - CurrentStageId) > 0)
            velocity *= MathF.Pow(WrongWayLoss, Clock.FrameTime);
        CurrentStageIdF = position;
        CurrentStageIdV = velocity;
        if (MathF.Abs(velocity) >= SettledVelocity || MathF.Abs(position - CurrentStageId) > Settled)
            return;
        CurrentStageIdF = CurrentStageId;
        _start = null;
        _update.Dispose();
    }

    protected override void OnDestroy() => _update.Dispose();
}
