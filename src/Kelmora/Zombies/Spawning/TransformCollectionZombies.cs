namespace Kelmora.Zombies;

/// <summary>Points at which zombies are created, and the kinds to create.</summary>
public class TransformCollectionZombies : TransformCollection
{
    public ZombieTemplateCollection? Templates;

    /// <summary>What a new zombie does first.</summary>
    public ZombieBehaviourSystem? StartBehaviour;

    public ZombieBehaviourSystem? DefaultBehaviour;
}
