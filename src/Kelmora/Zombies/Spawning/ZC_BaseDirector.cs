namespace Kelmora.Zombies;

/// <summary>Sends the horde against one base.</summary>
[StandIn]
public class ZC_BaseDirector : Component;
