namespace Kelmora.Zombies;

/// <summary>Holds zombies without doing anything to them.</summary>
public class ZB_Test : ZombieBehaviourSystem;
