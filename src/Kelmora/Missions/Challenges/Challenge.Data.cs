using Kelmora.Engine.Interface;

namespace Kelmora.Missions;

public partial class Challenge
{
    /// <summary>What the player reads. The texts may hold {{Count}}, {{MaxCount}}, {{Level}} and {{Levels}}.</summary>
    public record struct DisplayData(string Name, string Description = "", Sprite? Icon = null)
    {
        public DisplayData() : this("")
        {
        }
    }

    /// <param name="Count">The value of the statistic that reaches the tier.</param>
    public record struct TierData(int Count, Sprite? Icon = null);

    public struct ProgressData
    {
        /// <summary>The index of the tier that is worked on.</summary>
        public int TaskId;

        /// <summary>The value of the statistic when it was last read.</summary>
        public int Progress;

        /// <summary>The value that the tier asks for.</summary>
        public int Capacity;
    }
}
