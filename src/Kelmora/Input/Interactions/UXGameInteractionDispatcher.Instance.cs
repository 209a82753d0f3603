namespace Kelmora.Input;

public partial class UXGameInteractionDispatcher
{
    /// <summary>One gesture on the world, and what it has become.</summary>
    /// <param name="entity">What the press picked.</param>
    /// <param name="initialPosition">Its place, or that of the ground under the press.</param>
    public sealed class Instance(Performance performance, Component? entity, Vector3 initialPosition)
    {
        public Performance Performance { get; } = performance;

        /// <summary>What the press picked, if anything. Who takes a drop may put another in its place.</summary>
        public Component? Entity { get; set; } = entity;

        public Vector3 InitialPosition { get; } = initialPosition;

        /// <summary>What the player saw under the pointer as he pressed.</summary>
        public Ray InitialSight { get; init; }

        /// <summary>What a pull takes up, if anything.</summary>
        public Component? Carried { get; set; }

        /// <summary>It was the view's, though it may have barely moved that: nobody is sent anywhere.</summary>
        public bool HasTwoFingers { get; set; }

        /// <summary>The gesture was taken away.</summary>
        public bool IsCanceled { get; set; }

        /// <summary>What runs now.</summary>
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
