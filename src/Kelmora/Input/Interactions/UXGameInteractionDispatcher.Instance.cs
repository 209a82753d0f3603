namespace Kelmora.Input;

public partial class UXGameInteractionDispatcher
{
    /// <summary>A gesture on the world, and the interaction that it has become.</summary>
    /// <param name="entity">The thing that was pressed.</param>
    /// <param name="initialPosition">The position of that thing, or of the ground under the press.</param>
    public sealed class Instance(Performance performance, Component? entity, Vector3 initialPosition)
    {
        public Performance Performance { get; } = performance;

        /// <summary>The thing that was pressed, or null. The target of a drop may replace it.</summary>
        public Component? Entity { get; set; } = entity;

        public Vector3 InitialPosition { get; } = initialPosition;

        /// <summary>The line of sight to what the player saw under the pointer when he pressed.</summary>
        public Ray InitialSight { get; init; }

        /// <summary>The thing that a drag would pick up, or null.</summary>
        public Component? Carried { get; set; }

        /// <summary>
        /// True once a second finger has taken part. The gesture was then meant for the view, and doesn't send the
        /// squad.
        /// </summary>
        public bool HasTwoFingers { get; set; }

        /// <summary>
        /// True when the press was meant for what was there a moment ago: a box that has closed, or a throw. The gesture can then
        /// only pull the view.
        /// </summary>
        public bool IsLate { get; init; }

        /// <summary>True when the gesture was cancelled.</summary>
        public bool IsCanceled { get; set; }

        /// <summary>The interaction that has the gesture now, or null.</summary>
        public IInteraction? SubInteraction { get; private set; }

        /// <inheritdoc cref="Performance.SetInteraction"/>
        public bool SetInteraction(IInteraction? interaction, bool cancel)
        {
            if (SubInteraction is { } running)
            {
                SubInteraction = null;
                if (cancel)
                    running.OnCancel(Performance);
                else
                    running.OnEnd(Performance);
            }
            SubInteraction = interaction;
            if (interaction is not null && !interaction.OnBegin(Performance))
                SubInteraction = null;
            return SubInteraction is not null;
        }
    }
}
