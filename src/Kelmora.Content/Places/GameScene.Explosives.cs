using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

// Things that explode: red barrels when they are shot at, a rock fall when the story says so, and plants that should be
// left alone.
internal static partial class GameScene
{
    private const float ArmsLength = 1.6f;

    private static void BuildExplosives(LandFinds finds)
    {
        var (explosion, fuse) = (Assets.Find<ImpactEffect>(Impacts.Explosion), SoundTable.Find("burning fuse"));
        finds.Collect("barrels", Array.ConvertAll<Vector2, ActivatableEntity>([new(158, 128), new(236.4f, 46.8f), new(344, 168)], place =>
        {
            var barrel =
                finds.Add("Red barrel", place, new EActivatableBlowupTargetable { ExplosionEffect = explosion, Sound_Fuse = fuse, CameraPivotAngle = 12 });
            barrel.SceneObject.Part("Barrel", Finds.RedBarrel());
            barrel.SceneObject.Add(new BoxCollider { Centre = new(0, 0.6f, 0), Size = new(1.2f, 1.3f, 1.2f) });
            barrel.RubbleGO = Leave(finds, place, Finds.Scorch(0.9f));
            return barrel;
        }));
        finds.Collect("plants", Array.ConvertAll<(string Name, Vector2 Place), ActivatableEntity>(
        [
            ("Quarry bloom", new(176, 100)), ("Valley bloom", new(205, 80)), ("Woods bloom", new(248, 74)), ("Fog bloom", new(336, 214)),
        ], row =>
        {
            var plant = finds.Add(row.Name, row.Place, new EBloomSporePlant());
            BloomPlants.Dress(plant);
            plant.RubbleGO = Leave(finds, row.Place, Finds.Scorch(0.6f));
            return plant;
        }));

        // The soldier who lights the fuse stands in front of the rocks, and walks through as soon as they are gone.
        var way = new Vector2(196, 150);
        var rocks = finds.Keep("shortcut-RockFall", finds.Add("RockFall", way - new Vector2(0, ArmsLength), new EActivatableBlowup
        {
            ExplosionEffect = Assets.Find<ImpactEffect>(Impacts.RockFall), Sound_Fuse = fuse, CameraPivotAngle = 25,
        }));
        var body = rocks.SceneObject.Part("Rocks", Finds.RockFall(), new(0, 0, ArmsLength));
        rocks.Sparks = Template.Instantiate(Bursts.Fuse, body, active: false).SceneObject;
        rocks.Sparks.Transform.LocalPosition = Finds.FuseStart;
        var size = body.Get<Engine.Graphics.MeshRenderer>()!.Bounds.Size;
        body.Add(new NavObstacle { Centre = new(0, 1, 0), Size = size with { Y = 2 }, StopsZombies = true });
        rocks.SceneObject.Add(new BoxCollider { Centre = new(0, 0.8f, ArmsLength), Size = size });
        rocks.RubbleGO = Leave(finds, way, Finds.Gravel());
    }

    /// <summary>Makes what is left after an explosion, and hides it until then.</summary>
    private static SceneObject Leave(LandFinds finds, Vector2 place, ModelMaker rest)
    {
        var rubble = finds.Place("Rubble", place);
        rubble.Part("Rest", rest);
        rubble.Active = false;
        return rubble;
    }
}
