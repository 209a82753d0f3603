namespace Kelmora.Input;

/// <summary>Carries things from one place in the world to another.</summary>
[StandIn]
public class UXEntityDragInteraction : UXGameInteraction
{
    /// <summary>One drag.</summary>
    public sealed class Instance
    {
        /// <summary>What the drag points at now.</summary>
        public Component? Target;

        public bool IsCanceled;

        /// <summary>Free for those who take part.</summary>
        public object? UserData;
    }

    public virtual Instance? GetInstanceData(Performance performance) => null;
}
