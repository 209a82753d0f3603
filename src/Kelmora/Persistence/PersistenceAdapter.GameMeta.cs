namespace Kelmora.Persistence;

public abstract partial class PersistenceAdapter
{
    /// <summary>The header of a save, which can be read without the save itself.</summary>
    public struct GameMeta
    {
        /// <summary>The id of the game: equal for all saves of the same game.</summary>
        public string? ChannelKey;

        public TimeSpan PlayTime;

        /// <summary>A line of text that describes the save to the player.</summary>
        public string? Summary;

        /// <summary>
        /// True when this save was played more than a minute longer. A shorter lead can come from closing and starting
        /// the game.
        /// </summary>
        public readonly bool IsPlayedLonger(GameMeta than) => PlayTime - than.PlayTime > TimeSpan.FromMinutes(1);

        /// <summary>
        /// True when the other save is of the same game, and was played at least as long (give or take a minute).
        /// </summary>
        public readonly bool IsReplacedBy(GameMeta other) =>
            !string.IsNullOrEmpty(ChannelKey) && ChannelKey == other.ChannelKey && !IsPlayedLonger(other);

        /// <summary>
        /// True when both saves are of the same game, and their play times differ by a minute at most.
        /// </summary>
        public readonly bool IsCopyOf(GameMeta other) => IsReplacedBy(other) && other.IsReplacedBy(this);

        /// <summary>True when the game of this save was played for a minute at most.</summary>
        public readonly bool IsUnplayed => !string.IsNullOrEmpty(ChannelKey) && !IsPlayedLonger(default);
    }
}
