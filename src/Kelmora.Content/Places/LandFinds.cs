using Kelmora.Content.Kinds;
using Kelmora.Engine.Collision;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

/// <summary>Adds things to the land that the player can find and click, and has the world save them.</summary>
internal sealed class LandFinds(World world)
{
    public World World => world;

    /// <summary>Makes a place on the ground, for something that can be clicked.</summary>
    public SceneObject Place(string name, Vector2 at, float yaw = 0)
    {
        var thing = new SceneObject(name, world.SceneObject) { Layer = Layers.Pick };
        thing.Transform.Position = world.GetLandAt(at);
        thing.Transform.Rotation = Turn.About(Vector3.UnitY, yaw);
        return thing;
    }

    public T Add<T>(string name, Vector2 at, T entity, float yaw = 0) where T : MonoEntity
    {
        Place(name, at, yaw).Add(entity);
        GameScene.AddStaticEntity(world, entity);
        return entity;
    }

    /// <summary>Adds a small thing, with a collider that is large enough to be clicked.</summary>
    public T AddSmall<T>(string name, Vector2 at, T entity, Action<SceneObject> look, float yaw = 0) where T : MonoEntity
    {
        Add(name, at, entity, yaw);
        look(entity.SceneObject);
        entity.SceneObject.Add(new SphereCollider { Centre = new(0, 0.4f, 0), Radius = 0.8f });
        return entity;
    }

    /// <summary>Saves a thing under its own name.</summary>
    public T Keep<T>(string id, T entity) where T : ActivatableEntity
    {
        entity.FileId = id;
        world.SerializableEntities = [.. world.SerializableEntities, entity];
        return entity;
    }

    /// <summary>
    /// Counts several things, and saves them as the bits of one number. New collections and members may only be added
    /// at the end.
    /// </summary>
    public ActivatableCollection Collect(string id, params ActivatableEntity[] members)
    {
        var collection =
            (ActivatableCollection)new SceneObject($"All {id}", world.SceneObject).Add(new ActivatableCollection { FileId = id, Activatables = members });
        world.Activatables = [.. world.Activatables, collection];
        return collection;
    }
}
