/*
 * Puts the buggy and the truck into the world, each with its price, speed and seats. BuildVehicles
 * needs play.World to be set. AddVehicle makes the object, its models, its pick box and its sign
 * and enters the vehicle into the world's lists; the caller then sets on the returned entity
 * whatever differs between the two.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// The vehicles that the squad can drive.
internal static partial class GameScene
{
    private static void BuildVehicles(Play play)
    {
        var coins = play.StandardResource;
        var buggy = AddVehicle(play.World!, "Buggy", new(125, 182), 100, Vehicles.Buggy(), Vehicles.BuggyWheels, new(1.9f, 2, 4.2f));
        buggy.UnlockCost = new ResourceSet(coins, 4_000);
        buggy.MaxSpeed = 11;
        buggy.Acceleration = 5;
        // Seats are relative to the vehicle. Here both lie on the middle line, one behind the
        // other; the truck's lie on either side of it.
        buggy.Seats = [new(0, 0.72f, 0.25f), new(0, 0.72f, -1)];

        var truck = AddVehicle(play.World!, "Truck", new(346.6f, 159.6f), 60, Vehicles.Truck(isBroken: false), Vehicles.TruckWheels, new(2.3f, 2.6f, 6));
        truck.UnlockCost = new ResourceSet(coins, 90_000);
        truck.RepairCost = new ResourceSet(coins, 20_000);
        truck.MaxSpeed = 9;
        truck.Acceleration = 3;
        truck.Seats = [new(-0.4f, 1.04f, -0.25f), new(0.5f, 1.04f, -0.95f)];
        // The wreck hangs on the same object as the whole body and shares its origin, so the two
        // meshes must line up. Only the truck starts unrepaired, hence its second mesh and its
        // repair cost.
        truck.Wreck = AddModel(truck.SceneObject, "Wreck", Vehicles.Truck(isBroken: true));
        truck.IsRepairedAtFirst = false;
    }

    private static EVehicle AddVehicle(World world, string name, Vector2 place, float heading, Mesh body, Vector2[] wheels, Vector3 size)
    {
        var thing = new SceneObject(name, world.SceneObject);
        thing.Transform.Position = world.GetLandAt(place);
        thing.Transform.Rotation = Turn.About(Vector3.UnitY, heading);
        // The name is also the file id and the key of the engine's sound, so renaming a vehicle
        // changes all three.
        var vehicle = (EVehicle)thing.Add(new EVehicle
        {
            FileId = name,
            WheelRadius = Vehicles.WheelRadius,
            EngineSound = SoundTable.Find(name),
            ZombieThud = SoundTable.Find("bump"),
            HitImpact = Assets.Find<ImpactEffect>(Impacts.Bump),
        });
        vehicle.Whole = AddModel(thing, name, body);
        for (var i = 0; i < wheels.Length; i++)
        {
            var wheel = AddModel(thing, "Wheel", Vehicles.Wheel(i == 1 ? Paint.Red : Paint.Cream));
            // Raised by one radius, so that a wheel centred on its axle touches the ground at the
            // vehicle's origin.
            wheel.Transform.LocalPosition = new(wheels[i].X, Vehicles.WheelRadius, wheels[i].Y);
            vehicle.Wheels.Add(wheel.Transform);
        }
        var touch = new SceneObject("Touch", thing) { Layer = Layers.Pick };
        // The centre is at half the height, so the box stands on the ground: the buggy's, 2 high,
        // reaches from 0 to 2.
        touch.Add(new BoxCollider { Centre = new(0, size.Y / 2, 0), Size = size });
        // The offset follows the map's axes, not the heading, and grows with the length: for the
        // buggy 4.2 * -1.43 is about -6, so its sign stands near (119, 181).
        AddClubPlate(world, world.GetLandAt(place + new Vector2(size.Z * -1.43f, -1)));
        AddStaticEntity(world, vehicle);
        world.SerializableEntities = [.. world.SerializableEntities, vehicle];
        return vehicle;
    }

    /// <summary>
    /// Adds a sign that names the owner of the vehicle, and tells what it costs. It stays when the vehicle has gone.
    /// </summary>
    private static void AddClubPlate(World world, Vector3 place)
    {
        var post = new SceneObject("Club plate", world.SceneObject);
        post.Transform.Position = place;
        // The tilt is on the board, so the post stays upright while plate and writing lean
        // together.
        var board = post.Joint("Board", new(0, 1.3f, 0), pitch: 40);
        board.Part("Plate", Leftovers.ClubPlate());
        // The letters are large enough to be read from where the player usually looks. A press on the sign tells the
        // rest.
        board.Joint("Line", new(0, 0.05f, -0.1f))
            .Add(new WorldLabel { Value = "Motor Club", Size = 1.02f, Color = Paint.Cream, RimColor = Color.Clear, IsPainted = true });
        board.Answer(default, new(5.6f, 1.6f, 0.4f), "\"Prestige Motor Club. Prestige is paid in coins.\"");
    }

    private static SceneObject AddModel(SceneObject parent, string name, Mesh mesh)
    {
        var thing = new SceneObject(name, parent);
        var renderer = thing.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        // Materials are looked up from the mesh, so whoever swaps the mesh later must set both.
        renderer.Materials = Surfaces.Of(mesh);
        return thing;
    }
}
