using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Campaign;

/// <summary>Fights single waves with whatever turrets one likes.</summary>
internal sealed class WaveField : IDisposable
{
    private const double LongestBattle = 240;
    private const int FramesPerSecond = 20;
    private const int GreatLamp = 12;

    private readonly AuthoredGame _game = new();

    public WaveField()
    {
        _game.Start();
        World.MissionSystemV2!.BeginUnload();
        World.MissionSystemV2.SceneObject.Active = false;
        foreach (var segment in World.BaseSegmentSystem!.BaseSegments)
            segment.BaseDirector!.RegisterDisable(true);
        World.ZombieMobSystem!.Configurations = [];
        _game.Run(4, FramesPerSecond);
    }

    /// <summary>Who was left when a battle did not end.</summary>
    public string Rest { get; private set; } = "";

    private static World World => AuthoredGame.Play.World!;

    public void Dispose() => _game.Dispose();

    /// <param name="turrets">On the scale that the player reads.</param>
    /// <param name="strength">Of the horde, as against what it is in the game.</param>
    public (bool IsHeld, double Seconds, int Least) Fight(string name, int wave, int[] turrets, float strength = 1)
    {
        var segment = World.BaseSegmentSystem!.FindById(name)!;
        var configuration = segment.BattleConfiguration!.GetWaveConfig(wave)!;
        var (sleepers, health) = (configuration.Zombies, configuration.BossTemplate?.maxHitPoints ?? 0);
        configuration.Zombies = Array.ConvertAll(sleepers, group => group with { Count = (int)(group.Count * strength) });
        if (configuration.BossTemplate is { } boss)
            boss.maxHitPoints = (int)(health * strength);
        var beacon = segment.Activators[0];
        segment.SetMode(BaseSegment.Modes.Activated);
        segment.SetLevel(wave);
        beacon.Construction.ForceBuildPoints();
        foreach (var structure in segment.Structures.Where(structure => structure is ECrate or ETurret and not ETurretMega).ToArray())
            structure.DestroySelf();
        segment.GetMegaTurret()?.SetSelfLevel(-1);
        foreach (var level in turrets)
            Place(segment, level - 1);
        _game.Run(3, FramesPerSecond);
        var battles = World.BattleSystem!;
        battles.BeginBattle(segment, wave);
        var (begin, least) = (_game.Time.Seconds, beacon.Construction.BuildPoints);
        while (!BattleSystem.IsResult(battles.GetBattleResult(segment)) && _game.Time.Seconds - begin < LongestBattle)
        {
            _game.Step(1, 1d / FramesPerSecond);
            least = Math.Min(least, beacon.Construction.BuildPoints);
        }
        configuration.Zombies = sleepers;
        if (configuration.BossTemplate is { } same)
            same.maxHitPoints = health;
        if (battles.GetBattleInstance(segment) is { } open && !BattleSystem.IsResult(open.Result))
        {
            Rest = $"boss {open.Boss?.Position} {open.Boss?.HitPoints}; {CampaignHand.DescribeRest(open)}";
            beacon.IssueDamage(new DamageEvent(100_000, default, default, default));
            _game.Run(1, FramesPerSecond);
        }
        return (battles.GetBattleResult(segment) == BattleSystem.Results.Success, _game.Time.Seconds - begin, least);
    }

    private static void Place(BaseSegment segment, int level)
    {
        if (level == GreatLamp)
        {
            segment.GetMegaTurret()!.SetSelfLevel(0);
            return;
        }
        var template = AuthoredGame.Play.TurretTypes!.OfType<ETurret>().First(turret => level >= turret.GlobalLevel && level < turret.GlobalLevel + turret.Type!.LevelCount);
        var slot = segment.FindSlotFor(segment.Position, template) ?? throw new InvalidOperationException("There is no room.");
        MonoEntityExt.Create(template, slot, slot.GetPivot()).SetSelfLevel(level - template.GlobalLevel);
    }
}
