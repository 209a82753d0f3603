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

        /// <summary>By more than what is lost between the end of a run and the first save of the next.</summary>
        public readonly bool IsPlayedLonger(GameMeta than) => PlayTime - than.PlayTime > TimeSpan.FromMinutes(1);

        /// <summary>Nobody misses it beside the other: that is of the same game, which was played as long there.</summary>
        public readonly bool IsReplacedBy(GameMeta other) =>
            !string.IsNullOrEmpty(ChannelKey) && ChannelKey == other.ChannelKey && !IsPlayedLonger(other);

        /// <summary>Both are of one game, and nearly the same moment of it.</summary>
        public readonly bool IsCopyOf(GameMeta other) => IsReplacedBy(other) && other.IsReplacedBy(this);

        /// <summary>Whoever begins anew is nearly as far.</summary>
        public readonly bool IsUnplayed => !string.IsNullOrEmpty(ChannelKey) && !IsPlayedLonger(default);
    }
}
