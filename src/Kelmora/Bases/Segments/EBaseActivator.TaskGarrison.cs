using Kelmora.Units;

namespace Kelmora.Bases;

public partial class EBaseActivator
{
    /// <summary>The order to go inside a beacon, and stay there.</summary>
    public sealed class TaskGarrison : TaskInteract
    {
        private const float SizeInside = 0.1f;

        public TaskGarrison(EBaseActivator activator) : base(activator) => RequireBeginEnd = true;

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            if (IsInteracting(source) && Interactable is MonoEntity inside)
            {
                source.Transform.Position = inside.Position;
                target.Clear();
                return;
            }
            base.UpdateTarget(source, ref target);
        }

        public override void RegisterInteraction(MonoEntity source, bool enable)
        {
            base.RegisterInteraction(source, enable);
            SustainInteraction(enable);
            SetReticleEnabled(!enable);
            if (source is not ESoldier soldier || Interactable is not EBaseActivator activator)
                return;
            if (enable)
                soldier.SetContainer(activator);
            else if (ReferenceEquals(soldier.Container, activator))
                soldier.SetContainer(activator.World);
            soldier.Transform.LocalScale = new(enable ? SizeInside : 1);
            if (!enable)
                return;
            soldier.Transform.Position = activator.Position;
            if (activator.Play is { IsLoaded: true } && activator.Segment is { } segment && Game.Instance is { PlayUI: { } hud })
                hud.ShowArrival(segment);
        }
    }
}
