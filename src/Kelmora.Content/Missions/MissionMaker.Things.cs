using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Places;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Content.Missions;

// Things that are there for one mission.
internal sealed partial class MissionMaker
{
    /// <summary>Something to walk up to and to use. What it is made of goes when that is done.</summary>
    /// <param name="sound">Heard when it is used.</param>
    public MissionMaker Thing(string name, ModelMaker shape, float x, float z, float yaw = 0, string sound = "take")
    {
        var thing = Mark(name, x, z);
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Layer = Layers.Pick;
        var body = thing.Part("Body", shape);
        thing.Add(new BoxCollider { Centre = new(0, 0.8f, 0), Size = Vector3.Max(body.Get<Engine.Graphics.MeshRenderer>()!.Bounds.Size, new(1.2f)) });
        var use = (EActivatableInteract)thing.Add(new EActivatableInteract { FileId = $"{Mission.FileId}-{name}", InteractPivot = body.Transform, Sound_Interact = SoundTable.Find(sound) });
        GameScene.AddStaticEntity(_world, use);
        _world.SerializableEntities = [.. _world.SerializableEntities, use];
        return Knows(name, use);
    }

    /// <summary>The last thing is what a base waits for: its beacon may be up, and stays dark until that was used.</summary>
    /// <param name="condition">It can't be used before.</param>
    public MissionMaker Powers(BaseSegment segment, WorldCondition? condition = null)
    {
        var source = (EActivatableInteract)_names[^1].Reference!;
        source.Condition = condition;
        segment.PowerSource = source;
        return this;
    }

    /// <summary>What a base waits for, without anything to be used: the script says when it works.</summary>
    public MissionMaker Source(string name, BaseSegment segment)
    {
        var source = (ActivatableEntity)Mark(name, 0, 0).Add(new ActivatableEntity { FileId = $"{Mission.FileId}-{name}" });
        GameScene.AddStaticEntity(_world, source);
        _world.SerializableEntities = [.. _world.SerializableEntities, source];
        segment.PowerSource = source;
        return Knows(name, source);
    }

    /// <summary>Something that is there as soon as a thing was used, by whomever, and stays.</summary>
    private MissionMaker Brings(string thing, SceneObject what)
    {
        Mark($"After {thing}", 0, 0).Add(new WorldProgression
        {
            ForceInvoke = true,
            States = [new() { Condition = new IsUsed(Used(thing)) }],
            EnabledStates = [new(new(what), (1, 1))],
        });
        return this;
    }

    private ActivatableEntity Used(string thing) => (ActivatableEntity)_names.Find(name => name.Identifier == thing).Reference!;

    /// <summary>Sleepers who rise when the script says so.</summary>
    public MissionMaker Sleepers(string name, string kind, float x, float z, int count, float radius = 6)
    {
        var thing = Mark(name, x, z);
        var points = new TransformCollection.TransformData[count];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            points[i] = new(new Vector3(sin, 0, cos) * (radius * MathF.Sqrt((i + 0.5f) / count)), Turn.Euler(0, i * 75, 0));
        }
        return Knows(name, thing.Add(new TransformCollectionZombies { Templates = Assets.Find<ZombieTemplateCollection>(kind), Transforms = points }));
    }
}
