using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

// The waves that each base has to hold, out on the road that leads to it.
internal static partial class GameScene
{
    private const float WaveDistance = 30;
    private const float BossStopsAt = 6;
    private const float BossSpeed = 1.2f;
    private const int BossPathNodes = 4;

    /// <summary>The sky of a battle: red-brown, whatever the hour.</summary>
    private static readonly TimeOfDay.LightCapture BattleSky = new()
    {
        SunColour = new(1, 0.46f, 0.26f), MoonColour = new(0.34f, 0.16f, 0.14f), ShadowIntensity = 0.65f,
        AmbientSkyColour = new(0.42f, 0.29f, 0.30f), AmbientColour = new(0.40f, 0.26f, 0.23f), AmbientGroundColour = new(0.22f, 0.13f, 0.11f),
    };

    private static void BuildBattles(World world, HordeHabits habits)
    {
        // Turrets see whoever is registered there, besides the horde.
        world.Targetables ??= new SceneObject("Targetables", world.SceneObject).Add<TargetablesSystem>();
        var battles = world.BattleSystem!;
        (battles.EmergeBehaviour, battles.InitialBehaviour, battles.FinalBehaviour) = (habits.Emerge, habits.Attack, habits.Burrow);
        battles.ZombieTemplates = Assets.Find<ZombieTemplateCollection>(ZombieKinds.Anybody);
        battles.DefaultBattleLighting = new LightSnapshot { Name = "Battle", Capture = BattleSky };
        battles.ActivatorDestroyed = Assets.Find<ImpactEffect>(Impacts.Lost);
        battles.ActivatorCompleteAnimBusy = new BusyReference { Name = "Held", Importance = Busy.Id_DialogBox };

        var bases = new List<BaseSegment>();
        world.GetBelow(bases, includeOff: true);
        foreach (var segment in bases)
        {
            var rows = Array.FindAll(Waves.Rows, row => row.Base == segment.FileId);
            if (rows.Length == 0)
                continue;
            segment.BattleConfiguration = segment.SceneObject.Add<BattleConfiguration>();
            segment.BattleConfiguration.Waves = Array.ConvertAll(rows, row => BuildWave(segment, row));
            foreach (var beacon in segment.Activators)
                beacon.CompleteParticles = Bursts.ManySeeds;
        }
    }

    private static WaveConfiguration BuildWave(BaseSegment segment, Waves.Row row)
    {
        var wave = new SceneObject("Wave", segment.SceneObject).Add<WaveConfiguration>();
        wave.Transform.Position = HordeRoads.GetPlaceBefore(segment, WaveDistance);
        wave.RequiredTurretLevel = row.TurretLevel - 1;
        wave.Zombies = Array.ConvertAll(row.Sleepers, static entry =>
            new WaveConfiguration.ZombieWaveSpawn(Assets.Find<ZombieTemplateCollection>(entry.Kind), entry.Count));
        if (row.Boss is { } boss)
            wave.BossTemplate = BuildBoss(boss, BuildBossPath(segment, wave.SceneObject));
        return wave;
    }

    private static EBoss BuildBoss(Waves.Boss row, Pathing path)
    {
        var body = new SceneObject(row.Name);
        var boss = body.Add<EBoss>();
        (boss.maxHitPoints, boss.Path, boss.Speed, boss.DeathParticles) = (row.Health, path, BossSpeed, Bursts.ManySeeds);
        (boss.Sound_Come, boss.Sound_Strike, boss.Sound_SitDown) = (SoundTable.Find("beast"), SoundTable.Find("beast step"), SoundTable.Find("beast sits"));
        boss.Model = UnitFigure.Fit(body, row.Figure());
        return boss;
    }

    private static Pathing BuildBossPath(BaseSegment segment, SceneObject wave)
    {
        var path = new SceneObject("Way of the beast", wave).Add<Pathing>();
        path.Nodes = new SplineBase.Node[BossPathNodes];
        for (var i = 0; i < BossPathNodes; i++)
        {
            var place = HordeRoads.GetPlaceBefore(segment, Scalar.Lerp(WaveDistance, BossStopsAt, i / (BossPathNodes - 1f)));
            path.Nodes[i] = new(place, Vector3.UnitZ, i + 1 < BossPathNodes ? [i + 1] : []);
        }
        path.UpdateCacheValues();
        return path;
    }
}
