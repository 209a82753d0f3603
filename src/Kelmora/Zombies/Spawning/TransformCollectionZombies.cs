namespace Kelmora.Zombies;

/// <summary>Points at which zombies are put, and which zombies those are.</summary>
public class TransformCollectionZombies : TransformCollection
{
    public ZombieTemplateCollection? Templates;

    /// <summary>Done first.</summary>
    public ZombieBehaviourSystem? StartBehaviour;

    public ZombieBehaviourSystem? DefaultBehaviour;
}
