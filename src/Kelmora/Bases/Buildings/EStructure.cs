/*
 * Joins two inputs: the construction counter, which decides whether a tap can send the squad to
 * build, and the mode of the base, which sets the power and hostile flags. OnCreate gives the
 * counter its owner and connects the points hook to it. The flags ignore the build state, so an
 * unbuilt structure can report power.
 */
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>A part of a base that has to be built before it works, and follows whether the base has power.</summary>
public class EStructure : MonoEntity, IEntityTappable, IEntityTappableCondition, IEntityHitPoints, IEntityConstructable,
    IEntityNotifyBaseState, IEntityStructureState
{
    public StructureConstruction Construction = new();

    private TimedEvent _isPowered;
    private TimedEvent _isHostile;

    public event Action<IEntityStructureState>? OnStateChanged;

    StructureConstruction IEntityConstructable.Construction => Construction;

    public BuildStates BuildState => Construction.BuildState;
    public virtual int HitPoints => Construction.BuildPoints;
    public virtual int MaxHitPoints => Construction.TotalBuildPoints;
    public virtual bool IsPowered => _isPowered;
    public virtual bool IsHostile => _isHostile;

    /// <summary>
    /// A built structure that lost points scores 1 too: with 60 of 100 points it still requires
    /// construction.
    /// </summary>
    public virtual float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) =>
        Construction.RequiresConstruction ? 1 : 0;

    /// <summary>Sends the squad to build this structure.</summary>
    public virtual void NotifyTapped(UXEntityTapInteraction interaction, Performance performance) =>
        Play?.Squad?.Order(new TaskBuild(Construction));

    public virtual void NotifyBaseMode(BaseSegment.Modes oldState, BaseSegment.Modes newState)
    {
        var isChanged = _isPowered.SetChecked(BaseSegment.GetIsPowered(newState));
        // The operator |= does not short-circuit, so the hostile flag is stored even when power
        // has changed, and listeners hear once, after both.
        isChanged |= _isHostile.SetChecked(newState == BaseSegment.Modes.Hostile);
        if (isChanged)
            OnStateChanged.Each(listener => listener(this));
    }

    protected virtual void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args) { }

    protected override void OnCreate()
    {
        Construction.Initialise(this, BuildStates.Unbuilt);
        Construction.OnBuildPointsChanged += NotifyBuildPointsChanged;
        // Subscribing replays nothing, so this direct call gives the hook its starting points.
        NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs.Overwrite(Construction.BuildPoints));
    }
}
