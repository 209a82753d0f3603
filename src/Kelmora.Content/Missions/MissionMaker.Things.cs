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

// Things that exist for one mission.
internal sealed partial class MissionMaker
{
    private MissionStage? _stage;

    private MissionStage Stage => _stage ??= (MissionStage)Mission.SceneObject.Add(new MissionStage { System = _world.MissionSystemV2! });

    /// <summary>
    /// Adds a thing that has always been there, and can be used once. Its model disappears when it was used.
    /// </summary>
    /// <param name="sound">The sound that is heard when it is used.</param>
    public MissionMaker Fixture(string name, ModelMaker shape, float x, float z, float yaw = 0, string sound = "take")
    {
        var body = MakeBody(name, shape, x, z, yaw);
        return Keep(name,
            body.Transform.Parent!.SceneObject.Add(new EActivatableInteract { InteractPivot = body.Transform, Sound_Interact = SoundTable.Find(sound) }));
    }

    /// <summary>Puts something in the place of the last fixture once that was used.</summary>
    public MissionMaker Leaves(ModelMaker rest)
    {
        var (name, thing) = (_names[^1].Identifier, (Component)_names[^1].Reference!);
        return Brings(name, thing.SceneObject.Part("Rest", rest));
    }

    /// <summary>Adds a thing that comes with the mission, and can be used once.</summary>
    /// <param name="rest">What stays in its place afterwards.</param>
    /// <param name="isStuck">Whether it has to be pulled for a while.</param>
    /// <param name="sound">The sound that is heard when it is used.</param>
    /// <param name="escapes">The places to which it runs before it lets itself be caught.</param>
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
        // If a part of what stays glows, it lights the ground: the higher it is, the wider.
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

    /// <summary>Adds a target for shots. One hit is enough.</summary>
    public MissionMaker Target(string name, ModelMaker whole, ModelMaker rest, float x, float z, float yaw = 0, string sound = "tins")
    {
        var body = MakeBody(name, whole, x, z, yaw);
        var thing = body.Transform.Parent!.SceneObject;
        var target = (ShotTarget)thing.Add(new ShotTarget { Whole = body, Rest = thing.Part("Rest", rest), Sound_Hit = SoundTable.Find(sound) });
        Stage.Props.Add(target);
        return Keep(name, target);
    }

    /// <summary>Adds a plant that sprays soldiers who come near, until it is shot to pieces.</summary>
    public MissionMaker Plant(string name, float x, float z, int health = 10)
    {
        var thing = Mark("Bloom bed", x, z);
        thing.Layer = Layers.Pick;
        var plant = (EBloomSporePlant)thing.Add(new EBloomSporePlant { HitPoints = health, MaxHitPoints = health });
        BloomPlants.Dress(plant);
        Stage.Props.Add(new MissionPlant(plant));
        return Keep(name, plant);
    }

    /// <summary>Adds a camera through which the player sees a view of the land, with a text below it.</summary>
    /// <param name="yaw">The direction in which the camera looks.</param>
    public MissionMaker View(string name, string title, string text, float x, float z, float yaw)
    {
        var body = MakeBody(name, MissionProps.Tripod(), x, z, yaw);
        var thing = body.Transform.Parent!.SceneObject;
        var eye = thing.Joint("Eye", new(0, 3.2f, 0.8f), pitch: -4);
        var camera = (Camera)eye.Add(new Camera { FieldOfView = 50, Enabled = false, Far = 400, CullingMask = Layers.SeenOnLand });
        Stage.Things.Add(thing);
        return ByHand()
            .Keep(name,
                (Postcard)thing.Add(new Postcard { InteractPivot = thing.Transform, Lore = new() { Name = title, Content = text }, FocusCamera = camera }));
    }

    /// <summary>Adds something that breaks when the hero who carries it is struck too often.</summary>
    public MissionMaker Fragile(string name) => Keep(name, (Fragile)Mark(name, 0, 0).Add(new Fragile()));

    /// <summary>Adds a place where something comes down or bangs, as often as the script activates it.</summary>
    /// <param name="effect">The name of the effect, one of <see cref="Impacts"/>.</param>
    public MissionMaker Impact(string name, float x, float z, string effect) =>
        Knows(name, Mark(name, x, z).Add(new MissionImpact(Assets.Find<ImpactEffect>(effect)!)));

    /// <summary>Adds a mark for something that was done. It is saved.</summary>
    public MissionMaker Done(string name) => Keep(name, (ActivatableEntity)Mark(name, 0, 0).Add(new ActivatableEntity()));

    /// <summary>Counts some things together. The counter is visible while the squad is on this mission.</summary>
    /// <param name="use">What the notice says once all are found.</param>
    public MissionMaker Counts(string name, string use, params string[] things)
    {
        var all = (ActivatableCollection)Mission.SceneObject.Add(new ActivatableCollection { Activatables = Array.ConvertAll(things, Used) });
        var counters = _world.DisplayCollections!;
        counters.Collections =
            [.. counters.Collections, GameScene.Count(counters, new MissionCounter(Mission), Mission.FileId!, name, Mission.Display.Icon!, all, use)];
        return this;
    }

    /// <summary>Plays a sound at the last thing now and then, until that was used.</summary>
    /// <param name="sound">A short sound, because all calls share a voice, and a higher one than the music.</param>
    public MissionMaker Calls(string sound, float shortest, float longest, float far = 110)
    {
        var thing = (Component)_names[^1].Reference!;
        thing.SceneObject.Add(new MissionCall { Sound = sound, Shortest = shortest, Longest = longest, Far = far });
        return this;
    }

    /// <summary>Locks a lever until a thing of this mission was used.</summary>
    public MissionMaker Opens(string lever, string thing)
    {
        ((EInteractToActivate)_names.Find(name => name.Identifier == lever).Reference!).Condition = new IsUsed(Used(thing));
        return this;
    }

    /// <summary>
    /// Makes the last thing the power source of a base. Even if its beacon is raised, that stays dark until the thing
    /// was used.
    /// </summary>
    /// <param name="condition">The condition before which the thing can't be used.</param>
    public MissionMaker Powers(BaseSegment segment, WorldCondition? condition = null)
    {
        var source = (EActivatableInteract)_names[^1].Reference!;
        source.Condition = condition;
        segment.PowerSource = source;
        return this;
    }

    /// <summary>Makes a base wait until all of these things were used, even before the mission asks for that.</summary>
    public MissionMaker Source(string name, BaseSegment segment, params string[] things)
    {
        segment.PowerSource = Mark(name, 0, 0).Add(new AreUsed(Array.ConvertAll(things, Used)));
        return Keep(name, segment.PowerSource);
    }

    /// <summary>Lets a wheel turn at full speed once all of these things were used.</summary>
    /// <param name="speed">Degrees per second.</param>
    public MissionMaker Drives(SpinOnAxis wheel, float speed, params string[] things)
    {
        var switches = Array.ConvertAll(things, Used);
        var drive = new DrivenByUse(wheel, speed, switches);
        foreach (var thing in switches)
            thing.RegisterListener(drive, true);
        return this;
    }

    /// <summary>Names the hostile turrets of a base, which have to be silenced.</summary>
    public MissionMaker Turrets(string name, BaseSegment segment) => ByHand().Knows(name, Mark(name, 0, 0).Add(new FreedBase(segment)));

    /// <summary>Adds sleepers who rise when the script says so and the squad is near.</summary>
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

    /// <summary>Shows an object for good as soon as a thing was used.</summary>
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
        // The mark of the thing stands beside the model if that leans on a wall. The collider covers both, because a
        // click on the mark means the thing.
        var size = body.Get<MeshRenderer>()!.Mesh!.Bounds.Including(new(-0.9f, 0, -0.9f)).Including(new(0.9f, 0, 0.9f));
        thing.Add(new BoxCollider { Centre = size.Center with { Y = 0.8f }, Size = Vector3.Max(size.Size, new(1.2f)) });
        return body;
    }

    /// <summary>Saves a thing under its own name, and makes it known to the script.</summary>
    private MissionMaker Keep(string name, ActivatableEntity thing)
    {
        thing.FileId = $"{Mission.FileId}-{name}";
        GameScene.AddStaticEntity(_world, thing);
        _world.SerializableEntities = [.. _world.SerializableEntities, thing];
        return Knows(name, thing);
    }
}
