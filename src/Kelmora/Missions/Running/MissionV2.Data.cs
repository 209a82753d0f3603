using Kelmora.Engine.Interface;

namespace Kelmora.Missions;

public partial class MissionV2
{
    [Flags]
    public enum MissionFlags
    {
        None = 0,
        Important = 1,
        Hidden = 2,
        Notification = 4,
        Prewarm = 8,
    }

    /// <summary>Where the player meets it.</summary>
    [Flags]
    public enum MissionUsages
    {
        None = 0,
        Base = 1,
        Explore = 2,

        /// <summary>Points to its goals also when nobody took it up.</summary>
        Forced = 4,
    }

    public enum DependencyUsages
    {
        /// <summary>It does not begin before them.</summary>
        BlockActivation = 0,

        /// <summary>It runs, and is not listed before them.</summary>
        BlockShowInMenu = 1,
    }

    /// <summary>What the player reads.</summary>
    public record struct DisplayData(string Name, string Description = "", Sprite? Icon = null)
    {
        public DisplayData() : this("")
        {
        }
    }

    /// <param name="TaskId">What the script calls it.</param>
    public record struct TaskDisplay(string TaskId, DisplayData Display);
}
