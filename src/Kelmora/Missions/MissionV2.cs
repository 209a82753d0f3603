using Kelmora.Engine.Interface;

namespace Kelmora.Missions;

/// <summary>An authored mission.</summary>
[StandIn]
public class MissionV2 : Component
{
    public DisplayData Display;

    /// <summary>The squad carries it out by itself.</summary>
    public bool AutoAIRun;

    /// <summary>Where the squad has to come for it to begin; else the mission's own place.</summary>
    public Component? ActivationArea;

    /// <summary>Called when it is marked complete.</summary>
    public Action? OnComplete;

    /// <summary>What the player reads.</summary>
    public struct DisplayData()
    {
        public string Name = "";
        public string Description = "";
        public Sprite? Icon;
    }
}
