using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>A small fortification beside a base. The squad builds it, and sleepers attack it in place of the beacon.</summary>
public partial class EBunker : ERaisedBuilding, IEntityTappable, IEntityTappableCondition, ISerializable
{
    public override void RegisterSelf(bool enable)
    {
        FollowLevel(Segment, false);
        base.RegisterSelf(enable);
        FollowLevel(Segment, true);
    }

    public float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) => Construction.RequiresConstruction ? 1 : 0;

    /// <summary>Sends the squad to build the bunker.</summary>
    public void NotifyTapped(UXEntityTapInteraction interaction, Performance performance) =>
        Play?.Squad?.Order(new TaskBuild(Construction));

    public virtual void Serialize(JBScope scope) => Construction.Serialize(scope);

    protected override Color GetLampColour(bool isLit) => isLit ? new(0, 1, 0) : new(1, 0, 0);

    protected override void NotifyBuildStateChanged(BuildStates state)
    {
        base.NotifyBuildStateChanged(state);
        Segment?.UpdateState();
    }

    protected override void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args)
    {
        // Until the bunker has been raised, it keeps only a single build point.
        if (args is { Type: StructureConstruction.BPChangedArgs.Types.Delta, Value: > 0 }
            && !Construction.IsComplete && Construction.BuildPoints >= 2 && !GetIsInBuildableState())
            Construction.SetBuildPoints(1);
        else
            base.NotifyBuildPointsChanged(args);
    }
}
