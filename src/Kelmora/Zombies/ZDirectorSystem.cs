namespace Kelmora.Zombies;

/// <summary>Sends the horde against the bases at night.</summary>
public class ZDirectorSystem : SystemBase;
