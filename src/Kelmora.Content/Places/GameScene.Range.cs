using Kelmora.Content.Models;
using Kelmora.Content.Pages;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Persistence;
using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// Tin Alley, where the hero shoots at tins.
internal static partial class GameScene
{
    private const int TinCount = 5;
    private const float TinDistance = 8;
    private const float TinGap = 1.7f;
    private const float TinHeight = 1.6f;

    private static readonly Vector2 TinAlley = new(112, 232);

    private static void BuildRange(World world)
    {
        var place = new SceneObject("Tin Alley", world.SceneObject);
        place.Transform.Position = world.GetLandAt(TinAlley);
        place.Transform.Rotation = Turn.About(Vector3.UnitY, -90);
        AddModel(place, "Stand", Amusements.Stand(TinCount, TinGap, TinDistance));
        // These block the counter, and the tins with the wall behind them. The hero has room for his elbows.
        place.Add(new NavObstacle { Centre = new(0, 1, 1.6f), Size = new(3.9f, 2, 1.6f), StopsZombies = true });
        place.Add(new NavObstacle { Centre = new(0, 1, TinDistance + 0.1f), Size = new(TinCount * TinGap + 1, 2, 2), StopsZombies = true });

        var range = (EFiringRange)place.Add(new EFiringRange { FileId = "range" });
        range.StandPivot = new SceneObject("Shooter", place).Transform;
        range.InteractPoint = range.StandPivot;
        range.Leaderboard = Assets.Add(new Leaderboard { Name = "Tin Alley", ServiceId = "Tin Alley", MultiplierBase = 1000 });
        range.FiringRangeUI = FiringRangePage.Page.Reference;
        var view = new SceneObject("Over the shoulder", place);
        // The camera is beside the hero's head, so that no hat or rucksack hides a tin.
        view.Transform.LocalPosition = new(0.75f, 2.1f, -0.5f);
        view.Transform.LocalRotation = Turn.Euler(6, -4, 0);
        // A high window shows all tins, too. The near plane is between the counter and the hero, who would hide them there.
        range.Camera = (Camera)view.Add(new Camera
        {
            FieldOfView = 45, LeastAspect = 5 / 4f, Near = 1, Enabled = false, CullingMask = Kinds.Layers.SeenOnLand,
        });
        for (var i = 0; i < TinCount; i++)
        {
            var dummy = new SceneObject("Tin", place);
            dummy.Transform.LocalPosition = new((i - (TinCount - 1) / 2f) * TinGap, 0.1f, TinDistance);
            var tin = AddModel(dummy, "Figure", Amusements.Tin(i, TinHeight));
            tin.Add(new BoxCollider { Centre = new(0, TinHeight / 2, 0), Size = new(0.9f, TinHeight, 0.9f) });
            range.Dummies.Add((EFiringRangeItem)dummy.Add(new EFiringRangeItem { Visuals = tin.Transform, Height = TinHeight }));
        }
        var glints = Template.Instantiate(Bursts.Glint, range.SceneObject);
        glints.RateOverTime = 5;
        glints.StartSize = (0.5f, 0.9f);
        glints.Shape = EmissionShape.Box(new(TinCount * TinGap, 1, 0.5f)) with { Position = new(0, 1.2f, TinDistance) };
        range.InteractParticles = glints.Transform;
        var touch = new SceneObject("Touch", place) { Layer = Kinds.Layers.Pick };
        touch.Add(new BoxCollider { Centre = new(0, 1, 1), Size = new(4, 2, 2) });
        // A click on the tins starts the shooting. The collider lies on the ground, so that it stops no shot.
        touch.Add(new BoxCollider { Centre = new(0, 0, TinDistance), Size = new((TinCount + 2) * TinGap, 0.1f, 4) });
        AddStaticEntity(world, range);
    }
}
