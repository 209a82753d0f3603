using Kelmora.Bases;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>Every kind of turret, a row each. Two of a kind become one of the next.</summary>
public static class Turrets
{
    /// <summary>The catalogue of turrets, for saves and menus.</summary>
    public const string All = "Turrets";

    /// <summary>What crates and the turret store choose from.</summary>
    public const string Shown = "Turret kinds";

    /// <summary>Which bases take a turret: each knows one of these.</summary>
    public const string Yard = "Yard", Hill = "Hill", High = "High", Sea = "Sea";

    /// <summary>No base takes it: two Sunlamps light the great lamp.</summary>
    private const string Core = "Core";

    private const string Turret = "Turret";
    private const float BeamTicks = 20;

    // A shot starts high up and ends on the ground, behind whom it is meant for.
    private const float Overshoot = 2.5f;
    private const float HeightOnPictures = 2.4f;

    private static readonly List<EBuilding> Made = [];
    private static readonly List<ETurret> Chain = [];
    private static Currency? _coins;

    public static ETurret Popgun => (ETurret)Find("Popgun");
    public static ETurretMega GreatLamp => (ETurretMega)Find("Great lamp");
    public static ETurret Riveter => (ETurret)Find("Riveter");

    /// <summary>A template by name.</summary>
    public static EBuilding Find(string name) => Assets.Find<BuildingCollection>(All)!.FindByName(name)!;

    /// <summary>Of the turrets that are at home somewhere.</summary>
    internal static int GetLowestLevel(string home) => Chain.Find(turret => Array.IndexOf(turret.Type!.Keywords, home) >= 0)!.Type!.BaseLevel;

    internal static void Make()
    {
        Made.Clear();
        Chain.Clear();
        _coins = Assets.Find<Currency>(Money.Coins);

        //    name, id, shown as level, at home in, base level to fuse it, price of an older one
        var popgun = Add("Popgun", "popgun", 1, Yard, 0, 1_000, TurretHeads.Popgun, 1.6f, Shots.Peas(),
            //  coins / 10 s, damage, shots a second, range, horde drawn
            [new(2, 2, 1, 12, 8), new(4, 3, 1, 12, 10)]);
        ShowBarrels(popgun);
        Add("Stapler", "stapler", 3, Yard, 1, 30_000, TurretHeads.Stapler, 1.4f, Shots.Staples(), [new(9, 5, 1, 13, 12)]);
        Add("Nailer", "nailer", 4, Yard, 2, 100_000, TurretHeads.Nailer, 1.65f, Shots.Nails(), [new(20, 9, 1, 13, 14)]);
        Add("Sprinkler", "sprinkler", 5, Hill, 4, 500_000, TurretHeads.Sprinkler, 2.1f, Shots.Steam(reach: 14 + Overshoot), [new(30, 16, 2, 14, 17)]);
        Add("Foghorn", "foghorn", 6, Hill, 1, 1_000_000, TurretHeads.Foghorn, 2.3f, Shots.SoundRings(15 + Overshoot), [new(60, 30, 2, 15, 20)]);
        Add("Welder", "welder", 7, Hill, 2, 2_500_000, TurretHeads.Welder, 2, Shots.Beam("Welder", isCold: true), [new(120, 55, 2, 16, 24)]);
        Add("Slingshot", "sling", 8, High, 3, 4_500_000, TurretHeads.Slingshot, 2.1f, Shots.Stones(), [new(240, 100, 2, 17, 29)]);
        Add("Arc lamp", "arclamp", 9, High, 1, 7_000_000, TurretHeads.ArcLamp, 2.9f, Shots.Lightning(), [new(480, 180, 3, 18, 34)]);
        Add("Thresher", "thresher", 10, High, 2, 0, TurretHeads.Thresher, 1.85f, Shots.Nails("Thresher"), [new(1_050, 330, 3, 19, 41)]);
        Add("Searchlight", "search", 11, Sea, 3, 0, TurretHeads.Searchlight, 2.65f, Shots.Beam("Searchlight"), [new(2_300, 600, 3, 20, 50)], TurretHeads.SearchlightFork);
        Add("Sunlamp", "sunlamp", 12, Sea, 1, 0, TurretHeads.Sunlamp, 2.55f, Shots.Beam("Sunlamp"), [new(5_000, 1_100, 3, 22, 59)], TurretHeads.SunlampStalk);
        Add("Lamp core", "core", 13, Core, 0, 0, static _ => { }, 2, null, []);
        for (var i = 1; i < Chain.Count; i++)
            Chain[i - 1].Type!.NextUpgrade = Chain[i];

        AddGreatLamp();
        AddRiveter();
        Assets.Add(new BuildingCollection { Name = All, Own = Made.ToArray() });
        Assets.Add(new BuildingFilter { Name = Shown, Source = Assets.Find<BuildingCollection>(All), Keywords = [Turret, $"!{Core}"] });
    }

    /// <summary>What a turret is worth at one of its levels.</summary>
    private readonly record struct Level(int Coins, int Damage, int Shots, int Range, int Drawn);

    private static ETurret Add(string name, string id, int shownLevel, string home, int baseLevel, int price, Action<SceneObject> look, float height,
        ShootEffect? shot, Level[] levels, Action<SceneObject>? stand = null)
    {
        var turret = Build<ETurret>(name, id, home, height, look, shot, levels, stand);
        turret.Type!.BaseLevel = shownLevel - 1;
        turret.Type.RequiredSegmentLevel = baseLevel;
        turret.Type.Cost = price > 0 ? new(_coins, price) : default;
        Foot(home)(turret.SceneObject);
        Finish(turret);
        Chain.Add(turret);
        return turret;
    }

    /// <summary>Joints, clips, colliders and numbers. The look hangs on the joint that tilts.</summary>
    private static T Build<T>(string name, string id, string home, float height, Action<SceneObject> look, ShootEffect? shot, Level[] levels, Action<SceneObject>? stand = null)
        where T : ETurret, new()
    {
        var body = new SceneObject(name) { Layer = Layers.Pick };
        var turret = body.Add<T>();
        var type = Assets.Add(new TurretType
        {
            Name = name, FileId = id, Description = TurretCards.Says(id), Icon = TurretCards.IconOf(id), Keywords = [Turret, home], Sound_Select = SoundTable.Find("building"), Sound_Pickup = SoundTable.Find("lift"), Sound_Merge = SoundTable.Find("fuse"), Sound_MergeFail = SoundTable.Find("fuse fails"),
            Size = new(2.4f, 2.4f), LevelCount = Math.Max(levels.Length, 1),
        });
        turret.Type = type;
        // Tall ones are shown smaller where they stand alone.
        type.DisplayScale = MathF.Min(1, HeightOnPictures / (height + 0.7f));
        var head = body.Joint("Head", default);
        stand?.Invoke(head);
        var tilt = head.Joint("Tilt", new(0, height, 0));
        look(tilt);
        turret.YawPivots = [head.Transform];
        turret.PitchPivots = [tilt.Transform];
        turret.AimPivot = tilt.Joint("Muzzle", new(0, 0, 1.5f)).Transform;
        turret.ShootEffect = shot;
        turret.InteractionMask = 1 << Layers.Slots;

        var isBeam = shot is SE_Ray;
        foreach (var level in levels)
            type.LevelConfigs.Add(new()
            {
                Income = new(_coins, level.Coins),
                IncomeInterval = 10,
                Range = level.Range,
                // A beam hurts many times a second, each time a little.
                HitDamage = isBeam ? Math.Max(1, (int)MathF.Round(level.Damage * level.Shots / (BeamTicks * ((SE_Ray)shot!).Duration))) : level.Damage,
                ShootInterval = 1f / level.Shots,
                ShootCount = 1,
                EnemyDrawDPM = level.Drawn,
            });
        if (!isBeam && levels is [var first, ..] && first.Shots > 1)
            (turret.Burst, turret.BurstInterval) = (first.Shots, 0.24f);

        body.Add(new BoxCollider { Centre = new(0, 1.2f, 0), Size = new(2, 2.4f, 2) });
        var reach = body.Joint("Reach", default);
        reach.Layer = Layers.Slots;
        reach.Add(new SphereCollider { Centre = new(0, 0.8f, 0), Radius = 1 });
        turret.AnimHelper = (TurretAnimHelper)body.Add(new TurretAnimHelper { Turret = turret, ShootPivots = [turret.AimPivot], ShootClip = Recoil(name) });
        return turret;
    }

    /// <summary>Once everything is there: its parts can fly.</summary>
    private static void Finish(ETurret turret)
    {
        turret.FuseModel = turret.SceneObject.Add<FuseEffectModel>();
        turret.FuseModel.Bake();
        Made.Add(turret);
    }

    private static Action<SceneObject> Foot(string home) => home switch
    {
        Hill => TurretFeet.Hill,
        High => TurretFeet.High,
        Sea => TurretFeet.Sea,
        _ => TurretFeet.Yard,
    };

    /// <summary>The second level has a second barrel.</summary>
    private static void ShowBarrels(ETurret popgun)
    {
        var tilt = popgun.PitchPivots[0];
        var (one, two) = (tilt.Find("One")!.SceneObject, tilt.Find("Two")!.SceneObject);
        popgun.RangeParts = [new(1, one), new(2, two)];
        two.Active = false;
    }

    private static void AddGreatLamp()
    {
        var lamp = Build<ETurretMega>("Great lamp", "greatlamp", Sea, 3.5f, TurretHeads.GreatLamp, Shots.Beam("great lamp", 0.3f, 1.5f, reach: 40 + Overshoot), [new(11_000, 2_500, 4, 40, 0)]);
        lamp.Type!.BaseLevel = 12;
        lamp.Type.RequiredSegmentLevel = 3;
        lamp.Type.DisplayScale = 0.5f;
        lamp.ShootInterval = 1.6f;
        lamp.Sound_Unlock = SoundTable.Find("great lamp lit");
        TurretHeads.GreatLampTower(lamp.SceneObject);
        Finish(lamp);
        lamp.FuseModel!.IsStatic = true;
    }

    private static void AddRiveter()
    {
        var riveter = Build<ETurret>("Riveter", "riveter", "Rust", 1.7f, TurretHeads.Riveter, Shots.Nails("Riveter"), [new(0, 1, 1, 14, 0)]);
        (riveter.HitPoints, riveter.MaxHitPoints) = (60, 60);
        TurretFeet.Hostile(riveter.SceneObject);
        Finish(riveter);
    }

    /// <summary>What moves when it fires. The shot leaves at the mark.</summary>
    private static AnimationClip Recoil(string name)
    {
        var clip = new AnimationClip($"{name} fires", 0.3f).Tell(0, TurretAnimHelper.ShootEvent);
        switch (name)
        {
            case "Popgun":
                for (var horn = 0; horn < 3; horn++)
                    clip.Move($"Cork{horn}", (0, default), (0.04f, new(0, 0, 0.34f)), (0.3f, default));
                return clip.Scale("Bowl", (0, Vector3.One), (0.06f, new(1.05f, 1.12f, 1.05f)), (0.2f, Vector3.One));
            case "Stapler":
                return clip.Turn("Jaw", (0, default), (0.06f, new(16, 0, 0)), (0.26f, default));
            case "Nailer":
                return clip.Move("Nose", (0, default), (0.05f, new(0, 0, -0.15f)), (0.2f, default)).Turn("Reel", (0, default), (0.2f, new(30, 0, 0)), (0.3f, new(0, 0, 0)));
            case "Sprinkler":
                return clip.Scale("Kettle", (0, new Vector3(1.04f)), (0.3f, Vector3.One)).Turn("Valve", share => new(0, 60 * share, 0));
            case "Foghorn":
                return clip.Scale("Bell", (0, Vector3.One), (0.08f, new(1.08f, 1.08f, 1)), (0.3f, Vector3.One));
            case "Welder":
                return clip.Scale("Flame", (0, new Vector3(1.75f)), (0.3f, Vector3.One));
            case "Slingshot":
                return clip.Move("Pouch", (0, new(0, 0, -0.5f)), (0.05f, new(0, 0, 0.5f)), (0.1f, new(0, 0, -0.1f)), (0.3f, default));
            case "Arc lamp":
                return clip.Scale("Ball", (0, new Vector3(1.24f)), (0.3f, Vector3.One));
            case "Thresher":
                return clip.Turn("Reel", share => new(120 * share, 0, 0)).Move("Barrels", (0, default), (0.05f, new(0, 0, -0.16f)), (0.2f, default));
            case "Searchlight":
                return clip.Move("Shutter", (0, default), (0.15f, new(0.9f, 0, 0)), (0.3f, new(0.9f, 0, 0)));
            case "Sunlamp":
                return clip.Scale("Petals", (0, Vector3.One), (0.12f, new(1.1f, 1.1f, 1)), (0.3f, Vector3.One));
            case "Riveter":
                return clip.Move("Barrel", (0, default), (0.05f, new(0, 0, -0.4f)), (0.3f, default));
            default:
                return clip;
        }
    }
}
