using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIDialogue
{
    /// <summary>A line that is said, or waits to be said.</summary>
    public sealed class Instance(UIDialogueTemplate template, Parameters parameters, DialogContext? context)
    {
        /// <summary>The template that shows the line.</summary>
        public UIDialogueTemplate TemplateInstance { get; } = template;

        public Parameters Parameters { get; } = parameters;
        public DialogContext? Context { get; } = context;

        /// <summary>The index of the chosen answer; -1 until the player has chosen one.</summary>
        public int Selection = -1;

        public double StartTime = CurrentTime;
        public double EndTime = double.MaxValue;

        /// <summary>The voice that speaks the line. It stops when the line ends.</summary>
        public AudioManager.PlayInstance Voice;

        public TimedEvent<States> State = States.Showing;

        /// <summary>Raised when a template begins to show the line.</summary>
        public event Action<UIDialogueTemplate>? OnActivate;

        /// <summary>Raised when the line is closed, by the player or by the game.</summary>
        public event Action? OnEnd;

        public enum States
        {
            Showing = 0,

            /// <summary>The text is typed faster, because the player has pressed.</summary>
            FFShowing = 1,

            Shown = 2,
            Hiding = 3,
        }

        public bool IsActive => CurrentTime < EndTime;

        /// <summary>True while the line is on the screen, and not waiting for its turn.</summary>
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

        /// <summary>
        /// The priority of the line for its template, 0 to 1, given the line that was begun after it.
        /// </summary>
        internal float GetWeight(Instance? newer)
        {
            var (start, end) = newer is null
                ? (StartTime, EndTime)
                : (Math.Min(newer.EndTime, StartTime), Math.Min(newer.StartTime, EndTime));
            return Scalar.Clamp01((float)((CurrentTime - start) / InDur)) * Scalar.Clamp01((float)(1 - (CurrentTime - end) / OutDur));
        }
    }
}
