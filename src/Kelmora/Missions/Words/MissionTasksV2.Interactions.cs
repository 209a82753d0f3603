using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words for things that the squad goes to and uses.
public sealed partial class MissionTasksV2
{
    private const float ArmsLength = 0.9f;

    /// <summary>Waits until a soldier of the squad has used a thing. A click on the thing sends the squad there.</summary>
    [ScriptWord("AwaitInteractWith", typeof(MonoEntity))]
    public sealed class AwaitInteractWith : ICommandInvoke, ICommandSustained, ICommandUserDataObj
    {
        /// <summary>Makes a thing usable for the script alone.</summary>
        public sealed class Binding : IInteractable
        {
            public Binding(MonoEntity target)
            {
                Target = target;
                Task = new TaskRoutineInteract(this);
            }

            public MonoEntity Target { get; }
            public TaskRoutineInteract Task { get; }
            public bool IsTriggered { get; internal set; }

            public Vector3 GetInteractPosition(MonoEntity? source) => Target.Position;

            public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) => IsTriggered = true;

            public bool OnTap(UXEntityOrderInteraction interaction, Performance performance)
            {
                Game.Instance?.Play?.World?.Squad?.Order(Task);
                return true;
            }

            internal void RegisterTap(UIPlay screen, bool enable) =>
                screen.GameDispatcher?.EntityOrder?.RegisterOverride(Target.Transform, OnTap, enable);
        }

        /// <summary>The order to use the thing. Soldiers stop at arm's length, on the side from which they come.</summary>
        public sealed class TaskRoutineInteract : TaskInteract
        {
            private bool _invoked;

            public TaskRoutineInteract(Binding binding) : base(null)
            {
                Binding = binding;
                Location = GetTargetLocation(null);
            }

            public Binding Binding { get; }

            public override float GetTaskScore(MonoEntity? source) => Binding.Target.IsAlive() ? base.GetTaskScore(source) : -1;

            public override Vector3 GetTargetLocation(MonoEntity? source)
            {
                // The constructor of the base class calls this before the binding is set.
                if (Binding is null || !Binding.Target.IsAlive())
                    return Location;
                var place = Binding.Target.Position;
                if (source is null)
                    return place;
                var way = source.Position - place;
                var distance = way.Length();
                return distance <= ArmsLength ? source.Position : place + way * (ArmsLength / distance);
            }

            public override void PerformInteraction(MonoEntity source, ref TaskTarget target)
            {
                if (!_invoked)
                    _invoked = Binding.IsTriggered = true;
                Cancel();
            }
        }

        public void Register(CommandContext context, bool enable)
        {
            if (enable && context.GetParameter<object>(0) is MonoEntity target && target.IsAlive())
                context.UserDataObject = new Binding(target);
            if (context.UserDataObject is not Binding binding)
                return;
            if (!enable)
                context.UserDataObject = null;
            Self(context)?.RegisterTaskOverride(binding.Task, enable);
            RegisterTapAsync(binding, enable).Forget();
        }

        /// <summary>Waits for the thing to be used, unless it is gone.</summary>
        public void Sustain(CommandContext context)
        {
            if (context.UserDataObject is Binding { IsTriggered: false } binding && binding.Target.IsAlive())
                context.SetStalled();
        }

        private static async System.Threading.Tasks.ValueTask RegisterTapAsync(Binding binding, bool enable)
        {
            if (Game.Instance?.PlayUIRef is { } reference && await reference is { } screen)
                binding.RegisterTap(screen, enable);
        }
    }

    /// <summary>Lets the squad use a thing by itself.</summary>
    [ScriptWord("HelperInteractable", typeof(MonoEntity))]
    public class HelperInteractable : ICommandInvoke, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
                Withdraw(context);
            else if (context.GetParameter<object>(0) is IInteractable target && target.IsAlive())
                Offer(context, new TaskInteract(target));
        }
    }

    /// <summary>
    /// Waits until a thing was used, and a soldier who is still reading it has finished. Meanwhile the squad may use it by itself.
    /// </summary>
    [ScriptWord("AwaitActivated", typeof(MonoEntity))]
    public sealed class AwaitActivated : HelperInteractable, ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (TakeComponent<IActivatable>(context) is { } thing && thing.IsAlive()
                && (!thing.IsActivated || context.UserDataObject is TaskInteract { IsSustained: true }))
                context.SetStalled();
        }
    }
}
