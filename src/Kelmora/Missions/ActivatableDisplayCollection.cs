/*
 * Keeps how many things are found out of a total, and derives from these two what remains,
 * completeness and whether to show a counter; subclasses set the counts.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Missions;

/// <summary>Things of one kind that are to be found, as the player counts them.</summary>
[StandIn]
public class ActivatableDisplayCollection : Component
{
    public DisplayData Display;

    public int Progress { get; protected set; }
    public int Total { get; protected set; }
    public float TimeSinceProgress => float.MaxValue;
    public bool IsComplete => Progress >= Total;

    public int Remaining => Total - Progress;

    public enum DisplayModes
    {
        None = 0,
        Auto = 1,
        Always = 2,
    }

    public virtual void RegisterDisplayOverride(DisplayModes mode, bool enable) { }

    /// <summary>
    /// With a Total of 5 this is true from 1 to 4; the display modes play no part.
    /// </summary>
    public virtual bool GetIsDisplaying() => Progress > 0 && Progress < Total;

    public struct DisplayData()
    {
        public string Name = "";
        public Sprite? Icon;
    }
}
