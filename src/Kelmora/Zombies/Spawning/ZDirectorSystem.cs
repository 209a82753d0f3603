namespace Kelmora.Zombies;

/// <summary>Sends the horde against the bases at night.</summary>
[StandIn]
public class ZDirectorSystem : SystemBase;
