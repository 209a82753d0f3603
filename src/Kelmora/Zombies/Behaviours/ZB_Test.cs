namespace Kelmora.Zombies;

/// <summary>Holds zombies and leaves them alone.</summary>
public class ZB_Test : ZombieBehaviourSystem;
