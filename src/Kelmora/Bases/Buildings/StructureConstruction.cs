using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>
/// Counts the build points of something that is built or repaired, and shows or hides its parts with its state.
/// </summary>
public class StructureConstruction
{
    /// <summary>How near a builder has to come to the nearest building place, in metres.</summary>
    private const float BuildRange = 0.5f;

    /// <summary>Seconds without a soldier at work after which <see cref="IsWorkedAt"/> is false.</summary>
    private const float WorkPause = 0.5f;

    /// <summary>The slot where a soldier stands to build; active only while there is something to build.</summary>
    public ESlotSoldier? RepairSlot;

    public int TotalBuildPoints = 100;
    public StateVisibility[] Visibility = [];

    [Authored] private int _buildPoints;

    private TimedEvent<BuildStates> _buildState;
    private TimedEvent _lastBlow;
    private TimedEvent _lastWork;

    /// <summary>Raised each time the state is set, even to the same value.</summary>
    public event Action<BuildStates>? OnBuildStateChanged;

    public event Action<BPChangedArgs>? OnBuildPointsChanged;

    /// <summary>A part that is shown only in some states.</summary>
    public record struct StateVisibility(SceneObject? Object, BuildStates States);

    /// <summary>A change of the points: set to a value, or changed by a difference.</summary>
    public readonly record struct BPChangedArgs(BPChangedArgs.Types Type, int Value)
    {
        public enum Types
        {
            Override = 0,
            Delta = 1,
        }

        public static BPChangedArgs Delta(int value) => new(Types.Delta, value);
        public static BPChangedArgs Overwrite(int value) => new(Types.Override, value);
    }

    public MonoEntity? Owner { get; private set; }

    public int BuildPoints
    {
        get => _buildPoints;
        set => _buildPoints = value;
    }

    public BuildStates BuildState => _buildState.Value;
    public float TimeSinceBuildState => _buildState.TimeSinceEvent;

    /// <summary>Seconds since points were last taken away; the largest number once the structure is whole again.</summary>
    public float TimeSinceBlow => _lastBlow.IsSet ? _lastBlow.TimeSinceEvent : float.MaxValue;

    /// <summary>Whether a soldier is at work on this structure now.</summary>
    public bool IsWorkedAt => _lastWork.IsSet && _lastWork.TimeSinceEvent < WorkPause;

    public bool IsComplete => BuildState == BuildStates.Built;
    public float BuildProgress => IsComplete ? 1 : TotalBuildPoints > 0 ? (float)_buildPoints / TotalBuildPoints : 0;
    public bool RequiresConstruction => _buildPoints < TotalBuildPoints || !IsComplete;

    public void Initialise(MonoEntity owner, BuildStates state)
    {
        Owner = owner;
        SetBuildState(state);
    }

    public void SetBuildState(BuildStates state)
    {
        _buildState.Set(state);
        OnBuildStateChanged.Each(listener => listener(state));
        UpdateVisibility();
    }

    /// <summary>Called each frame by a soldier who stands at this structure and works on it.</summary>
    public void NotifyWork() => _lastWork.Set();

    /// <summary>Sets the points to any value, without changing the state.</summary>
    public void SetBuildPoints(int value)
    {
        _buildPoints = value;
        NotifyBuildPointsChanged(BPChangedArgs.Overwrite(value));
    }

    public void NotifyBuildPointsChanged(BPChangedArgs args)
    {
        if (args is { Type: BPChangedArgs.Types.Delta, Value: < 0 })
            _lastBlow.Set();
        else if (_buildPoints >= TotalBuildPoints)
            _lastBlow.Clear();
        OnBuildPointsChanged.Each(listener => listener(args));
        UpdateVisibility();
    }

    /// <summary>
    /// Adds points, or takes them away. Added points can raise the state; after a loss the owner sets the state. Listeners hear
    /// of the points before the state changes.
    /// </summary>
    public void DeltaBuildPoints(int delta)
    {
        if (delta == 0 || (delta < 0 && _buildPoints < 1))
            return;
        _buildPoints = delta > 0 ? (int)Math.Min((long)_buildPoints + delta, int.MaxValue) : Math.Max(0, _buildPoints + delta);
        NotifyBuildPointsChanged(BPChangedArgs.Delta(delta));
        if (delta < 0 || _buildPoints < 1)
            return;
        if (_buildPoints < TotalBuildPoints)
        {
            if (BuildState == BuildStates.Unbuilt)
                SetBuildState(BuildStates.Building);
            return;
        }
        _buildPoints = TotalBuildPoints;
        if (!IsComplete)
            SetBuildState(BuildStates.Built);
    }

    /// <summary>Saves the points and the state. They are separate because a damaged structure still counts as built.</summary>
    public void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite())
            return;
        var points = Math.Max(0, _buildPoints);
        var state = (byte)BuildState;
        scope.SerializeVariant(ref points);
        scope.Serialize(ref state);
        if (!scope.IsReading)
            return;
        SetBuildPoints(Math.Clamp(points, 0, TotalBuildPoints));
        SetBuildState(state is 2 or 4 ? (BuildStates)state : BuildStates.Unbuilt);
    }

    public void ForceBuildPoints() => DeltaBuildPoints(TotalBuildPoints - _buildPoints);

    public virtual bool GetIsInBuildableState() => Owner is not IEntityBuildableState owner || owner.GetIsInBuildableState();

    public virtual void SetBuildableState(bool enable) => (Owner as IEntityBuildableState)?.SetBuildableState(enable);

    public ESlotBase? GetSlot() =>
        RepairSlot.IsAlive() && RepairSlot.SceneObject.Active ? RepairSlot : (Owner as IEntitySlotted)?.GetSlot();

    /// <summary>The place where a builder without a slot walks to.</summary>
    public virtual Vector3 GetNearestBuildPoint(Vector3 from)
    {
        if (Owner is IEntityNearestBuildPoint custom)
            return custom.GetNearestBuildPoint(from);
        if (Owner is null)
            return from;
        if (Owner is not IEntityBounds { LocalBounds: var bounds })
            return Owner.Position;
        var local = Owner.Transform.PointToLocal(from);
        var nearest = bounds.Clamp(new Vector2(local.X, local.Z));
        var point = Owner.Transform.PointToWorld(new Vector3(nearest.X, 0, nearest.Y));
        var distance = Vector3.Distance(from, point);
        // The straight way may be blocked by a wall, so the builder finds his own way to this place.
        return distance <= BuildRange ? from : point + (from - point) * (BuildRange / distance);
    }

    private void UpdateVisibility()
    {
        if (RepairSlot.IsAlive())
            RepairSlot.SceneObject.Active = RequiresConstruction;
        foreach (var part in Visibility)
            if (part.Object.IsAlive())
                part.Object.Active = (part.States & BuildState) != 0;
    }
}
