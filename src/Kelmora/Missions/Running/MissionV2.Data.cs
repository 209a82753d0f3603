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

    /// <summary>Where the player meets a mission.</summary>
    [Flags]
    public enum MissionUsages
    {
        None = 0,
        Base = 1,
        Explore = 2,

        /// <summary>The mission points to its goals even when the squad has not taken it up.</summary>
        Forced = 4,
    }

    public enum DependencyUsages
    {
        /// <summary>The mission does not begin before the missions that it depends on are complete.</summary>
        BlockActivation = 0,

        /// <summary>The mission runs, but is not listed before the missions that it depends on are complete.</summary>
        BlockShowInMenu = 1,
    }

    /// <summary>The name, description and icon of a mission or task, as the player sees them.</summary>
    public record struct DisplayData(string Name, string Description = "", Sprite? Icon = null)
    {
        public DisplayData() : this("")
        {
        }
    }

    /// <param name="TaskId">The name of the task in the script.</param>
    public record struct TaskDisplay(string TaskId, DisplayData Display);
}
