using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Places;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Content.Missions;

// Things that are there for one mission.
internal sealed partial class MissionMaker
{
    private const float ArmsLength = 1.6f;

    /// <summary>Something to walk up to and to use. What it is made of goes when that is done.</summary>
    /// <param name="blocks">Nobody gets past it before.</param>
    public MissionMaker Thing(string name, ModelMaker shape, float x, float z, float yaw = 0, bool blocks = false)
    {
        var thing = Mark(name, x, z);
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        // Whoever uses it stands before it, and walks through as soon as it has gone.
        var behind = new Vector3(0, 0, blocks ? ArmsLength : 0);
        thing.Transform.LocalPosition -= thing.Transform.LocalRotation.Rotate(behind);
        thing.Layer = Layers.Pick;
        var front = thing.Joint("Front", default);
        var body = front.Part("Body", shape, behind);
        var bounds = body.Get<Engine.Graphics.MeshRenderer>()!.Bounds.Size;
        thing.Add(new BoxCollider { Centre = behind with { Y = 0.8f }, Size = Vector3.Max(bounds, new(1.2f)) });
        if (blocks)
            body.Add(new NavObstacle { Centre = new(0, 1, 0), Size = bounds with { Y = 2 }, StopsZombies = true });
        var use = (EActivatableInteract)thing.Add(new EActivatableInteract { FileId = $"{Mission.FileId}-{name}", InteractPivot = front.Transform });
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

    /// <summary>Something that is there as soon as a thing was used, by whomever, and stays.</summary>
    public MissionMaker Brings(string thing, ModelMaker shape, float x, float z, float yaw = 0, float pitch = 0)
    {
        var used = (EActivatableInteract)_names.Find(name => name.Identifier == thing).Reference!;
        var place = Mark($"After {thing}", x, z);
        place.Add(new WorldProgression
        {
            ForceInvoke = true,
            States = [new() { Condition = new IsUsed(used) }],
            EnabledStates = [new(new(place.Part(shape: shape, name: "Brought", yaw: yaw, pitch: pitch)), (1, 1))],
        });
        return this;
    }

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
