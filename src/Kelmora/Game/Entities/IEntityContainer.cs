namespace Kelmora;

/// <summary>Holds entities: the world itself, a base, a slot, a vehicle.</summary>
public interface IEntityContainer : IWorldItem
{
    /// <summary>The container above this one; none at the top.</summary>
    IEntityContainer? Container { get; }

    /// <summary>Part of the world, so that entities inside may register too.</summary>
    bool IsRegistered { get; }

    void RegisterEntity(MonoEntity entity, bool enable);
}
