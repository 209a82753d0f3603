using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Campaign;

/// <summary>Fights single waves with chosen turrets.</summary>
internal sealed class WaveField : IDisposable
{
    private const double LongestBattle = 240;
    private const int FramesPerSecond = 20;

    // The hero waits here, so that only the turrets fight. His help is worth a fuse or two at the first base.
    private static readonly Vector3 FarAway = new(52, 0, 230);

    /// <param name="Beacon">The lowest share of the beacon's points during the battle.</param>
    public readonly record struct Outcome(bool IsHeld, double Seconds, double Beacon);

    private readonly AuthoredGame _game = new();

    public WaveField()
    {
        _game.Start();
        World.MissionSystemV2!.BeginUnload();
        World.MissionSystemV2.SceneObject.Active = false;
        foreach (var segment in World.BaseSegmentSystem!.BaseSegments)
            segment.BaseDirector!.RegisterDisable(true);
        World.ZombieMobSystem!.Configurations = [];
        // No player is there to choose the gift for a held wave.
        Kelmora.Hud.UIPlay.Instance!.BaseBonusesRef = null;
        _game.Run(4, FramesPerSecond);
    }

    /// <summary>The sleepers that were left when a battle did not end.</summary>
    public string Rest { get; private set; } = "";

    private static World World => AuthoredGame.Play.World!;

    public void Dispose() => _game.Dispose();

    /// <param name="turrets">Each kind at its highest level, or at its first, as "Popgun 1".</param>
    /// <param name="seed">The seed of the random numbers.</param>
    /// <param name="strength">A factor for the number of sleepers.</param>
    public Outcome Fight(string name, int wave, string[] turrets, int seed, float strength = 1)
    {
        Chance.Seed(seed);
        var segment = World.BaseSegmentSystem!.FindById(name)!;
        var configuration = segment.BattleConfiguration!.GetWaveConfig(wave)!;
        var (sleepers, health) = (configuration.Zombies, configuration.BossTemplate?.maxHitPoints ?? 0);
        configuration.Zombies = Array.ConvertAll(sleepers, surge => surge with { Count = (int)MathF.Round(surge.Count * strength) });
        if (configuration.BossTemplate is { } boss)
            boss.maxHitPoints = (int)(health * strength);
        var beacon = segment.Activators[0];
        segment.SetMode(BaseSegment.Modes.Activated);
        segment.SetLevel(wave);
        beacon.Construction.ForceBuildPoints();
        foreach (var structure in segment.Structures.Where(structure => structure is ECrate or ETurret and not ETurretMega).ToArray())
            structure.DestroySelf();
        segment.GetMegaTurret()?.SetSelfLevel(-1);
        foreach (var turret in turrets)
            Place(segment, turret);
        World.Squad!.WarpToPosition(FarAway);
        _game.Run(3, FramesPerSecond);
        var battles = World.BattleSystem!;
        battles.BeginBattle(segment, wave);
        var battle = battles.GetBattleInstance(segment)!;
        var (begin, full) = (_game.Time.Seconds, beacon.Construction.TotalBuildPoints);
        var least = full;
        while (!BattleSystem.IsResult(battle.Result) && _game.Time.Seconds - begin < LongestBattle)
        {
            _game.Step(1, 1d / FramesPerSecond);
            least = Math.Min(least, beacon.Construction.BuildPoints);
        }
        configuration.Zombies = sleepers;
        if (configuration.BossTemplate is { } same)
            same.maxHitPoints = health;
        if (!BattleSystem.IsResult(battle.Result))
        {
            Rest = $"   boss {battle.Boss?.Position} {battle.Boss?.HitPoints}; {CampaignHand.DescribeRest(battle)}";
            beacon.IssueDamage(new DamageEvent(100_000, default, default, default));
            _game.Run(1, FramesPerSecond);
        }
        return new(battle.Result == BattleSystem.Results.Success, _game.Time.Seconds - begin, (double)Math.Max(0, least) / full);
    }

    private static void Place(BaseSegment segment, string turret)
    {
        var template = (ETurret)Turrets.Find(turret.TrimEnd(' ', '1'));
        if (template is ETurretMega)
        {
            segment.GetMegaTurret()!.SetSelfLevel(0);
            return;
        }
        var slot = segment.FindSlotFor(segment.Position, template) ?? throw new InvalidOperationException("There is no room.");
        MonoEntityExt.Create(template, slot, slot.GetPivot()).SetSelfLevel(turret.EndsWith('1') ? 0 : template.Type!.LevelCount - 1);
    }
}
