using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIDialogue
{
    /// <summary>A line that is said.</summary>
    public sealed class Instance(UIDialogueTemplate template, Parameters parameters, DialogContext? context)
    {
        /// <summary>Where it is shown.</summary>
        public UIDialogueTemplate TemplateInstance { get; } = template;

        public Parameters Parameters { get; } = parameters;
        public DialogContext? Context { get; } = context;

        /// <summary>The number of the chosen answer; -1 until there is one.</summary>
        public int Selection = -1;

        public double StartTime = CurrentTime;
        public double EndTime = double.MaxValue;

        /// <summary>Ends with the line.</summary>
        public AudioManager.PlayInstance Voice;

        public TimedEvent<States> State = States.Showing;

        /// <summary>A template has taken the line.</summary>
        public event Action<UIDialogueTemplate>? OnActivate;

        /// <summary>It was closed, by whoever read it or by whoever cuts it short.</summary>
        public event Action? OnEnd;

        public enum States
        {
            Showing = 0,

            /// <summary>The player is in a hurry.</summary>
            FFShowing = 1,

            Shown = 2,
            Hiding = 3,
        }

        public bool IsActive => CurrentTime < EndTime;

        /// <summary>It is on the screen, and does not wait for its turn.</summary>
        public bool IsSeen => ReferenceEquals(TemplateInstance.Instance, this);

        public bool HasOptions => Parameters.Options is { Count: > 0 };
        public float TimeSinceState => State.TimeSinceEvent;

        public void EndDialogue(bool force)
        {
            if (!force && State.Value == States.Showing)
            {
                State.Set(States.FFShowing);
                return;
            }
            var wasActive = IsActive;
            EndTime = Math.Min(EndTime, CurrentTime);
            State.Set(States.Hiding);
            if (wasActive)
                OnEnd.Each(static listener => listener());
        }

        internal void NotifyActivated(UIDialogueTemplate by) => OnActivate.Each(listener => listener(by));

        /// <summary>How much the line matters now, given the one that was begun after it.</summary>
        internal float GetWeight(Instance? newer)
        {
            var (start, end) = newer is null
                ? (StartTime, EndTime)
                : (Math.Min(newer.EndTime, StartTime), Math.Min(newer.StartTime, EndTime));
            return Scalar.Clamp01((float)((CurrentTime - start) / InDur)) * Scalar.Clamp01((float)(1 - (CurrentTime - end) / OutDur));
        }
    }
}
