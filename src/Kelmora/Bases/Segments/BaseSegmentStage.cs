using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>One view of a base, with the slots and buildings in it and the objects that are shown only there.</summary>
public sealed class BaseSegmentStage : Component, IEntityContainerSegmented, IBaseSegmentCamera, IUpdatable
{
    private const float HideDelay = 1;

    public BaseSegmentStages? Parent;
    public Animator[] Animators = [];
    public Camera? Camera;
    public ViewablePolygon? ViewablePolygon;

    /// <summary>The stages in which the objects of this one are shown: bit n for stage n.</summary>
    public uint VisibilityByStage = uint.MaxValue;

    public string StageName = "";

    /// <summary>True for a stage in which the player buys turrets.</summary>
    public bool IsTurret = true;

    private ICameraProvider? _provider;
    private CameraInterpolator? _interpolator;
    private TimedEvent _isActive;
    private Updatables.Reference _update;

    public MonoEntity.Collection<EBuilding> Buildings { get; } = [];
    public MonoEntity.Collection<ESlotBase> Slots { get; } = [];

    public BaseSegment? Segment => (Parent ?? GetAbove<BaseSegmentStages>())?.Segment ?? GetAbove<BaseSegment>();
    public World? World => Segment?.World;
    public Play? Play => World?.Play;
    public IEntityContainer? Container => Segment;
    public bool IsRegistered => true;

    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        if (entity is EBuilding building)
            Buildings.RegisterEntity(building, enable);
        else if (entity is ESlotBase slot)
            Slots.RegisterEntity(slot, enable);
    }

    /// <summary>Shows the objects of the stage at once, or hides them a second after the view has left.</summary>
    public void SetActive(bool enable)
    {
        if (Play is not { IsLoaded: true } play)
        {
            _isActive.Set(enable);
            SceneObject.Active = enable;
            _update.Dispose();
            return;
        }
        if (!_isActive.SetChecked(enable))
            return;
        if (enable)
        {
            SceneObject.Active = true;
            _update.Dispose();
        }
        else if (!_update.IsValid)
        {
            _update = play.OnUpdate.Register(0, this);
        }
        foreach (var animator in Animators)
            animator.SetBool("Active", enable);
    }

    /// <summary>Makes this stage the current view of its base.</summary>
    public void RequireActive() => (Parent ?? GetAbove<BaseSegmentStages>())?.SetCurrentStage(this);

    public ICameraProvider? GetActiveCamera()
    {
        if (_interpolator is { Interpolation: < 1 })
            return _interpolator;
        return _provider ?? ViewablePolygon ?? (_provider = Camera is null ? null : new RawCamera(Camera));
    }

    public void SetActiveCamera(ICameraProvider? provider)
    {
        if (ReferenceEquals(provider, _provider))
            return;
        if (_provider is not null)
            (_interpolator ??= new()).Begin(_provider, provider);
        _provider = provider;
    }

    public void OnUpdate()
    {
        if (_isActive.IsSet || _isActive.TimeSinceEvent <= HideDelay)
            return;
        _update.Dispose();
        SceneObject.Active = false;
    }

    protected override void OnDestroy() => _update.Dispose();

    /// <summary>Moves the camera smoothly from one view to the next.</summary>
    private sealed class CameraInterpolator : ICameraProvider
    {
        private const float Duration = 0.4f;

        private ICameraProvider? _old;
        private ICameraProvider? _new;
        private float _changeTime;

        public float Interpolation => Scalar.Clamp01((Clock.Time - _changeTime) / Duration);
        public float Depth => _new?.Depth ?? 0;

        public void Begin(ICameraProvider? old, ICameraProvider? next)
        {
            _old = old;
            _new = next;
            _changeTime = Clock.Time;
        }

        public CameraData GetCamera()
        {
            CameraManager.InterpolateCameras(out var camera, _old?.GetCamera() ?? default, _new?.GetCamera() ?? default,
                Easing.PowerInOut(0, 1, 2, Interpolation));
            return camera;
        }
    }
}
