namespace Kelmora.Persistence;

public abstract partial class PersistenceAdapter
{
    /// <summary>What is known of a save without reading it.</summary>
    public struct GameMeta
    {
        /// <summary>Tells the saves of one game from those of another.</summary>
        public string? ChannelKey;

        public TimeSpan PlayTime;

        /// <summary>One line for the player.</summary>
        public string? Summary;
    }
}
