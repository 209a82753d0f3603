namespace Kelmora;

/// <summary>A container of entities: the world, a base, a slot or a vehicle.</summary>
public interface IEntityContainer : IWorldItem
{
    /// <summary>The container that holds this one; null for the world.</summary>
    IEntityContainer? Container { get; }

    /// <summary>True when the container is part of the world, so that its entities can register as well.</summary>
    bool IsRegistered { get; }

    void RegisterEntity(MonoEntity entity, bool enable);
}
