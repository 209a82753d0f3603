/*
 * Sets up the battles while the scene is built. BuildBattles fills the battle system, then gathers
 * the bases below the world, which have to exist by then, and gives each one with rows in
 * Waves.Rows a configuration of one wave per row. BuildWave spreads the surges over the roads
 * before the base and, if the row has a boss, calls BuildBossPath and BuildBoss for him.
 * BattleSkies comes last, because it reads the default lighting that is set here.
 */
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

// The waves that each base has to hold, out on the road that leads to it.
internal static partial class GameScene
{
    private const float WaveDistance = 30;
    private const float SurgeInterval = 7;
    private const float BossDistance = 60;
    private const float BossStopsAt = 6;
    private const float BossSpeed = 1.2f;
    /// <summary>
    /// Has to be at least 2, because BuildBossPath divides by one less than this.
    /// </summary>
    private const int BossPathNodes = 4;

    /// <summary>The sky of a battle: red-brown, whatever the hour.</summary>
    private static readonly TimeOfDay.LightCapture BattleSky = new()
    {
        SunColour = new(0.94f, 0.56f, 0.38f), MoonColour = new(0.34f, 0.2f, 0.19f), ShadowIntensity = 0.75f,
        AmbientSkyColour = new(0.42f, 0.36f, 0.40f), AmbientColour = new(0.38f, 0.31f, 0.32f), AmbientGroundColour = new(0.22f, 0.16f, 0.15f),
    };

    private static void BuildBattles(World world, HordeHabits habits)
    {
        // Turrets also see the targets that are registered here, besides the horde.
        world.Targetables ??= new SceneObject("Targetables", world.SceneObject).Add<TargetablesSystem>();
        var battles = world.BattleSystem!;
        battles.EmergeBehaviour = habits.Emerge;
        battles.InitialBehaviour = habits.Attack;
        battles.FinalBehaviour = habits.Burrow;
        battles.ZombieTemplates = Assets.Find<ZombieTemplateCollection>(ZombieKinds.Anybody);
        battles.DefaultBattleLighting = new LightSnapshot { Name = "Battle", Capture = BattleSky };
        battles.ActivatorDestroyed = Assets.Find<ImpactEffect>(Impacts.Lost);
        // The bell rings before anything is given away.
        battles.ActivatorCompleteAnimBusy = new BusyReference { Name = "Held", Importance = Busy.Id_DialogBox + 1 };

        var bases = new List<BaseSegment>();
        // Bases that are switched off get their waves as well.
        world.GetBelow(bases, includeOff: true);
        foreach (var segment in bases)
        {
            // The order of the rows becomes the order of the waves, and BattleSkies takes the one
            // at the end as the last wave. A base without rows gets no BattleConfiguration.
            var rows = Array.FindAll(Waves.Rows, row => row.Base == segment.FileId);
            if (rows.Length == 0)
                continue;
            segment.BattleConfiguration = segment.SceneObject.Add<BattleConfiguration>();
            segment.BattleConfiguration.Waves = Array.ConvertAll(rows, row => BuildWave(segment, row));
            foreach (var beacon in segment.Activators)
                beacon.CompleteParticles = Bursts.ManySeeds;
        }
        world.SceneObject.Add(new BattleSkies { World = world, Lighthouse = bases.Find(segment => segment.FileId == "lighthouse")! });
    }

    private static WaveConfiguration BuildWave(BaseSegment segment, Waves.Row row)
    {
        var wave = new SceneObject("Wave", segment.SceneObject).Add<WaveConfiguration>();
        // Holds one place for each road. The first is also the position of the wave itself, so a
        // base needs at least one road.
        var roads = HordeRoads.GetPlacesBefore(segment, WaveDistance);
        wave.Transform.Position = roads[0];
        wave.RequiredTurretLevel = ((ETurret)Turrets.Find(row.Turret)).Type!.HighestLevel;
        wave.TurretCount = row.Takes;
        var places = Array.ConvertAll(roads, road => new SceneObject("Surge", wave.SceneObject) { Transform = { Position = road } }.Transform);
        var surges = new List<WaveConfiguration.ZombieWaveSpawn>();
        // A surge brings, of each kind, what CountUntil gains over the surge before, and a gain of
        // zero adds no entry. For 10 sleepers in 4 surges CountUntil gives 1, 3, 6 and 10, so the
        // shares grow as 1, 2, 3 and 4. The last surge reaches the full count, so rounding down
        // loses nobody. Surges take the roads in turn: with three places and Roads at 2, they use
        // places 0, 1, 0, 1.
        for (var surge = 0; surge < row.Surges; surge++)
            foreach (var (kind, count) in row.Sleepers)
                if (CountUntil(surge + 1, count) - CountUntil(surge, count) is > 0 and var share)
                    surges.Add(new(Assets.Find<ZombieTemplateCollection>(kind), share, surge * SurgeInterval,
                        places[surge % Math.Min(places.Length, row.Roads)]));
        wave.Zombies = [.. surges];
        if (row.Boss is { } boss)
            wave.BossTemplate = BuildBoss(boss, BuildBossPath(segment, wave.SceneObject));
        return wave;

        // The number of sleepers that have risen after a number of surges.
        int CountUntil(int surge, int count) => count * surge * (surge + 3) / (row.Surges * (row.Surges + 3));
    }

    private static EBoss BuildBoss(Waves.Boss row, Pathing path)
    {
        var body = new SceneObject(row.Name);
        var boss = body.Add<EBoss>();
        boss.maxHitPoints = row.Health;
        boss.Path = path;
        boss.Speed = BossSpeed;
        boss.DeathParticles = Bursts.ManySeeds;
        boss.Sound_Come = SoundTable.Find("beast");
        boss.Sound_Strike = SoundTable.Find("beast step");
        boss.Sound_SitDown = SoundTable.Find("beast sits");
        boss.Model = UnitFigure.Fit(body, row.Figure());
        return boss;
    }

    /// <summary>
    /// Builds the way of the boss. He starts farther out than the others and comes by the shorter road, so that he
    /// arrives when most of them sit.
    /// </summary>
    private static Pathing BuildBossPath(BaseSegment segment, SceneObject wave)
    {
        var path = new SceneObject("Way of the beast", wave).Add<Pathing>();
        // The first index is the step along the way and the second is the road, so a road must
        // have the same index at each distance.
        var places = new Vector3[BossPathNodes][];
        // With four nodes the distances are 60, 42, 24 and 6.
        for (var i = 0; i < BossPathNodes; i++)
            places[i] = HordeRoads.GetPlacesBefore(segment, Scalar.Lerp(BossDistance, BossStopsAt, i / (BossPathNodes - 1f)));
        var (road, least) = (0, float.MaxValue);
        for (var candidate = 0; candidate < places[0].Length; candidate++)
        {
            var length = 0f;
            for (var i = 1; i < BossPathNodes; i++)
                length += Vector3.Distance(places[i - 1][candidate], places[i][candidate]);
            // Of two roads with the same length, the earlier one stays.
            if (length < least)
                (road, least) = (candidate, length);
        }
        path.Nodes = new SplineBase.Node[BossPathNodes];
        // Each node leads only to the next, and the last leads nowhere: [1], [2], [3], [].
        for (var i = 0; i < BossPathNodes; i++)
            path.Nodes[i] = new(places[i][road], Vector3.UnitZ, i + 1 < BossPathNodes ? [i + 1] : []);
        path.UpdateCacheValues();
        return path;
    }
}
