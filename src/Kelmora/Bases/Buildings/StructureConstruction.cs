using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Counts the build points of something that is built or repaired, and shows its parts as they rise.</summary>
public class StructureConstruction
{
    /// <summary>How near a step of a builder comes to the nearest point to build from.</summary>
    private const float BuildRange = 0.5f;

    /// <summary>Seconds without a soldier at work after which <see cref="IsWorkedAt"/> is false.</summary>
    private const float WorkPause = 0.5f;

    /// <summary>Where a soldier stands to build; shown only while there is something to do.</summary>
    public ESlotSoldier? RepairSlot;

    public int TotalBuildPoints = 100;
    public StateVisibility[] Visibility = [];

    [Authored] private int _buildPoints;

    private TimedEvent<BuildStates> _buildState;
    private TimedEvent _lastBlow;
    private TimedEvent _lastWork;

    /// <summary>Told at every setting of the state.</summary>
    public event Action<BuildStates>? OnBuildStateChanged;

    public event Action<BPChangedArgs>? OnBuildPointsChanged;

    /// <summary>A part that is shown in some states.</summary>
    public record struct StateVisibility(SceneObject? Object, BuildStates States);

    /// <summary>How the points changed: to a value, or by one.</summary>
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

    /// <summary>Since something was last taken from it; the largest number once it is whole again.</summary>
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

    /// <summary>Any value; the state stays.</summary>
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
    /// Adds or takes points. Added ones raise the state; taking them leaves it to the owner. Listeners hear of the
    /// points before the state follows.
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

    /// <summary>How much of it stands. Damaged is not broken: the state is told apart from the points.</summary>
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

    /// <summary>Where a builder walks to that has no slot.</summary>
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
        // Straight ahead a wall may stand: it is left to the walker how he gets there.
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
