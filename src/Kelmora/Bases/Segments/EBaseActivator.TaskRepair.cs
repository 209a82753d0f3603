using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

public partial class EBaseActivator
{
    /// <summary>The order to raise a beacon and build it. Afterwards the builder may stay with the people of the base.</summary>
    public sealed class TaskRepair(StructureConstruction construction) : TaskBuild(construction)
    {
        public bool ThenGarrison;

        private AudioManager.PlayInstance _activatingSound;

        private NPCContainer? Container => (Target?.Owner as EBaseActivator)?.Segment?.NPCContainer;

        public override void SetState(States state)
        {
            if (state == States.Cancelled)
                _activatingSound.Stop();
            base.SetState(state);
        }

        public override float GetTaskScore(MonoEntity? source)
        {
            if (GetTaskStateScore() <= 0 || Target is null)
                return 0;
            if (Target.RequiresConstruction)
                return 1;
            return ThenGarrison && source is not null && Container is { } container && !container.ContainsNPC(source) ? 1 : 0;
        }

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            if (!_activatingSound.IsValid && Target?.Owner is EBaseActivator activator && activator.GetIsInBuildableState())
                _activatingSound = activator.Sound_Activating.Begin().SetPosition(activator.Position).RequireInstance().Play();
            if (Target is { RequiresConstruction: true })
                base.UpdateTarget(source, ref target);
            else if (ThenGarrison && source is EUnit unit && Container is { } container && !container.ContainsNPC(source))
                unit.SetNPCContainer(container);
        }
    }
}
