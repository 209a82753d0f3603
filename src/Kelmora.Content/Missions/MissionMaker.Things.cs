using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Places;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Content.Missions;

// Things that are there for one mission.
internal sealed partial class MissionMaker
{
    private MissionStage? _stage;

    private MissionStage Stage => _stage ??= (MissionStage)Mission.SceneObject.Add(new MissionStage { System = _world.MissionSystemV2! });

    /// <summary>Something that has always stood there, to walk up to and to use. What it is made of goes when that is done.</summary>
    /// <param name="sound">Heard when it is used.</param>
    public MissionMaker Fixture(string name, ModelMaker shape, float x, float z, float yaw = 0, string sound = "take")
    {
        var body = MakeBody(name, shape, x, z, yaw);
        return Keep(name,
            body.Transform.Parent!.SceneObject.Add(new EActivatableInteract { InteractPivot = body.Transform, Sound_Interact = SoundTable.Find(sound) }));
    }

    /// <summary>In the place of the last fixture, once it was used.</summary>
    public MissionMaker Leaves(ModelMaker rest)
    {
        var (name, thing) = (_names[^1].Identifier, (Component)_names[^1].Reference!);
        return Brings(name, thing.SceneObject.Part("Rest", rest));
    }

    /// <summary>Something to walk up to and to use, which comes with the mission.</summary>
    /// <param name="rest">In its place afterwards, for good.</param>
    /// <param name="isStuck">It takes some pulling.</param>
    /// <param name="sound">Heard when it is used.</param>
    /// <param name="escapes">Where it runs before it lets itself be caught.</param>
    public MissionMaker Thing(string name, ModelMaker shape, float x, float z, float yaw = 0, ModelMaker? rest = null, bool isStuck = false,
        string sound = "take", params Vector2[] escapes)
    {
        var body = MakeBody(name, shape, x, z, yaw);
        var thing = body.Transform.Parent!.SceneObject;
        var use =
            (MissionThing)thing.Add(isStuck ? new StuckThing() : escapes.Length > 0 ? new ShyThing { Escapes = Array.ConvertAll(escapes, _world.GetLandAt) }
                : new MissionThing());
        use.InteractPivot = body.Transform;
        use.Sound_Interact = SoundTable.Find(sound);
        use.Rest = rest is null ? null : thing.Part("Rest", rest);
        // What shines by then lights the ground, the wider the higher it stands.
        if (use.Rest?.Get<MeshRenderer>() is { Mesh: { SubMeshCount: > 1, Bounds.Max.Y: var top } })
            use.Rest.Joint("Light", new(0, top, 0)).Add(new Lamp { Reach = top * 4 });
        Stage.Props.Add(use);
        return Keep(name, use);
    }

    /// <summary>The hero carries the thing that was added last, from the moment he takes it until the mission is done.</summary>
    /// <param name="look">The name of the wardrobe's item that he wears meanwhile.</param>
    public MissionMaker Carried(string look)
    {
        var thing = (MissionThing)_names[^1].Reference!;
        thing.Load = Wardrobe.Find(look);
        Mission.OnComplete += thing.Show;
        return this;
    }

    /// <summary>Something to be shot at, once.</summary>
    public MissionMaker Target(string name, ModelMaker whole, ModelMaker rest, float x, float z, float yaw = 0, string sound = "tins")
    {
        var body = MakeBody(name, whole, x, z, yaw);
        var thing = body.Transform.Parent!.SceneObject;
        var target = (ShotTarget)thing.Add(new ShotTarget { Whole = body, Rest = thing.Part("Rest", rest), Sound_Hit = SoundTable.Find(sound) });
        Stage.Props.Add(target);
        return Keep(name, target);
    }

    /// <summary>A plant that sprays whoever comes near, until it is shot to pieces.</summary>
    public MissionMaker Plant(string name, float x, float z, int health = 10)
    {
        var thing = Mark("Bloom bed", x, z);
        thing.Layer = Layers.Pick;
        var plant = (EBloomSporePlant)thing.Add(new EBloomSporePlant { HitPoints = health, MaxHitPoints = health });
        BloomPlants.Dress(plant);
        Stage.Props.Add(new MissionPlant(plant));
        return Keep(name, plant);
    }

    /// <summary>A camera that somebody left: who looks through it sees the land as he did, and reads what he wrote below.</summary>
    /// <param name="yaw">Where it looks.</param>
    public MissionMaker View(string name, string title, string text, float x, float z, float yaw)
    {
        var body = MakeBody(name, MissionProps.Tripod(), x, z, yaw);
        var thing = body.Transform.Parent!.SceneObject;
        var eye = thing.Joint("Eye", new(0, 3.2f, 0.8f), pitch: 3);
        var camera = (Camera)eye.Add(new Camera { FieldOfView = 50, Enabled = false, Far = 400, CullingMask = Layers.SeenOnLand });
        Stage.Things.Add(thing);
        return ByHand()
            .Keep(name,
                (Postcard)thing.Add(new Postcard { InteractPivot = thing.Transform, Lore = new() { Name = title, Content = text }, FocusCamera = camera }));
    }

    /// <summary>Something that breaks when whoever carries it is struck too often.</summary>
    public MissionMaker Fragile(string name) => Keep(name, (Fragile)Mark(name, 0, 0).Add(new Fragile()));

    /// <summary>Remembers that something is done, also after a restart.</summary>
    public MissionMaker Done(string name) => Keep(name, (ActivatableEntity)Mark(name, 0, 0).Add(new ActivatableEntity()));

    /// <summary>The last thing is heard now and then until it was used.</summary>
    /// <param name="sound">A short one, for all calls share a voice, and higher than the music.</param>
    public MissionMaker Calls(string sound, float shortest, float longest, float far = 110)
    {
        var thing = (Component)_names[^1].Reference!;
        thing.SceneObject.Add(new MissionCall { Sound = sound, Shortest = shortest, Longest = longest, Far = far });
        return this;
    }

    /// <summary>A lever does not move before a thing of this mission was used.</summary>
    public MissionMaker Opens(string lever, string thing)
    {
        ((EInteractToActivate)_names.Find(name => name.Identifier == lever).Reference!).Condition = new IsUsed(Used(thing));
        return this;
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

    /// <summary>A base waits until all of these were used, also before the mission asks for it.</summary>
    public MissionMaker Source(string name, BaseSegment segment, params string[] things)
    {
        segment.PowerSource = Mark(name, 0, 0).Add(new AreUsed(Array.ConvertAll(things, Used)));
        return Keep(name, segment.PowerSource);
    }

    /// <summary>Turrets that have to be silenced.</summary>
    public MissionMaker Turrets(string name, BaseSegment segment) => ByHand().Knows(name, Mark(name, 0, 0).Add(new FreedBase(segment)));

    /// <summary>Sleepers who rise when the script says so, and the squad is near.</summary>
    public MissionMaker Sleepers(string name, string kind, float x, float z, int count, float radius = 6)
    {
        var thing = Mark(name, x, z);
        var points = new TransformCollection.TransformData[count];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            points[i] = new(new Vector3(sin, 0, cos) * (radius * MathF.Sqrt((i + 0.5f) / count)), Turn.Euler(0, i * 75, 0));
        }
        return ByHand().Knows(name, thing.Add(new TransformCollectionZombies
        {
            Templates = Assets.Find<ZombieTemplateCollection>(kind),
            StartBehaviour = _world.ZombieSystem!.SceneObject.GetBelow<ZB_Emerge>(),
            Transforms = points,
        }));
    }

    /// <summary>Shows something as soon as a thing was used, by whomever. It stays.</summary>
    private MissionMaker Brings(string thing, SceneObject what)
    {
        what.Active = false;
        Used(thing).RegisterListener(new BroughtByUse(what), true);
        return this;
    }

    private ActivatableEntity Used(string thing) => (ActivatableEntity)_names.Find(name => name.Identifier == thing).Reference!;

    private SceneObject MakeBody(string name, ModelMaker shape, float x, float z, float yaw)
    {
        var thing = Mark(name, x, z);
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Layer = Layers.Pick;
        var body = thing.Part("Body", shape);
        // Its mark stands where the thing is, even if its body leans on a wall beside it: who clicks the mark means the thing.
        var size = body.Get<MeshRenderer>()!.Mesh!.Bounds.Including(new(-0.9f, 0, -0.9f)).Including(new(0.9f, 0, 0.9f));
        thing.Add(new BoxCollider { Centre = size.Center with { Y = 0.8f }, Size = Vector3.Max(size.Size, new(1.2f)) });
        return body;
    }

    /// <summary>Has a thing saved by its own name, and known to the script.</summary>
    private MissionMaker Keep(string name, ActivatableEntity thing)
    {
        thing.FileId = $"{Mission.FileId}-{name}";
        GameScene.AddStaticEntity(_world, thing);
        _world.SerializableEntities = [.. _world.SerializableEntities, thing];
        return Knows(name, thing);
    }
}
