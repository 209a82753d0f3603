namespace Kelmora.Missions;

/// <summary>Talks to choose from.</summary>
[StandIn]
public class DialogueChannel : Asset;
