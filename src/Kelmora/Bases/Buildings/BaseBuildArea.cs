using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.WorldLogic;

namespace Kelmora.Bases;

/// <summary>Ground of a base on which buildings are placed freely, cell by cell, while the base has power.</summary>
public sealed partial class BaseBuildArea : PolygonSmooth2D, IEntityContainerSegmented, IPoweredSource, IProgressionTarget, Input.IRefusing
{
    public BaseSegment? BaseSegment;

    /// <summary>Only kinds of buildings with this keyword may stand here; empty for any.</summary>
    public string Keyword = "";

    public int RequiredLevel;

    private readonly List<IEntityOnPowered> _onPowered = [];
    private TimedEvent<bool> _isActive;

    /// <summary>Raised when the ground opens for building (true) or closes (false).</summary>
    public event Action<bool>? OnActivation;

    public BaseSegment? Segment => BaseSegment;
    public World? World => BaseSegment?.World;
    public IEntityContainer? Container => BaseSegment;
    public bool IsRegistered => true;

    public bool IsActive => _isActive.Value;
    public bool IsPowered => IsActive;

    public string Refusal => IsActive ? "Free ground: choose a building first, then its place." : $"This ground opens at level {RequiredLevel + 1}.";

    /// <summary>The manager that places buildings on this ground; null while the ground is closed.</summary>
    public Input.PlacementManager? BoundManager { get; private set; }

    /// <summary>Marks the cells of a building that comes to this ground, or frees them when it leaves.</summary>
    public void RegisterEntity(MonoEntity entity, bool enable)
    {
        if (entity is EBuilding building)
            Occupy(building, enable);
        // Full rows of buildings could shut in a squad that stands here, so it walks off before a new one, unless a mission is about to send it
        // elsewhere. What a save puts back is not new.
        if (enable && World is { Play.IsLoaded: true, Squad: { IsIdle: true, Tasks: [] or [Hud.TaskTwinStick] } squad } && GetContains(squad.Position))
            squad.AppendTask(new Units.TaskMove(squad.FindRetreat(World.BaseSegmentSystem!, BaseSegment!.Position)), cancelExisting: false, playEffects: false);
    }

    /// <summary>Switches the ground on or off with the progression of the world.</summary>
    void IProgressionTarget.SetProgressionValue(WorldProgression progression, bool enabled) => Enabled = enabled;

    public bool GetShouldBeActive(BaseSegment.Modes mode, int level) => mode == BaseSegment.Modes.Activated && level >= RequiredLevel;

    public void RegisterOnActivate(Action<bool> callback, bool enable)
    {
        if (enable)
            OnActivation += callback;
        else
            OnActivation -= callback;
        if (IsActive)
            callback(enable);
    }

    public void RegisterOnPowered(IEntityOnPowered listener, bool enable)
    {
        _onPowered.AddRemove(listener, enable);
        if (IsActive)
            listener.NotifyPowered(this, enable);
    }

    public void RegisterActivation(bool activate)
    {
        if (activate == IsActive)
            return;
        BoundManager?.RegisterBuildArea(this, false);
        _isActive.Set(activate);
        BoundManager = activate ? World?.Play?.PlacementManager : null;
        BoundManager?.RegisterBuildArea(this, true);
        OnActivation.Each(listener => listener(activate));
        WatcherList.Tell(_onPowered, (Area: this, activate), static (listener, change) => listener.NotifyPowered(change.Area, change.activate));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Rasterise();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        BaseSegment?.RegisterOnModeChanged(NotifyMode, true);
        if (RequiredLevel > 0)
            BaseSegment?.RegisterOnLevelChanged(NotifyLevel, true);
    }

    protected override void OnDisable()
    {
        BaseSegment?.RegisterOnModeChanged(NotifyMode, false);
        if (RequiredLevel > 0)
            BaseSegment?.RegisterOnLevelChanged(NotifyLevel, false);
        RegisterActivation(false);
        base.OnDisable();
    }

    private void NotifyMode(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode) => RegisterActivation(GetShouldBeActive(mode, segment.Level));
    private void NotifyLevel(BaseSegment segment, int old, int level) => RegisterActivation(GetShouldBeActive(segment.Mode, level));
}
