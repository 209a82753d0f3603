using Kelmora.Bases;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>The kinds of turrets, one row for each. Two of one kind are fused into one of the next.</summary>
public static partial class Turrets
{
    /// <summary>The catalogue of turrets, for saves and menus.</summary>
    public const string All = "Turrets";

    /// <summary>The kinds from which crates and the turret store choose.</summary>
    public const string Shown = "Turret kinds";

    /// <summary>The keywords of bases. A base takes the turrets that have its own.</summary>
    public const string Yard = "Yard", Hill = "Hill", High = "High", Sea = "Sea";

    /// <summary>
    /// The keyword of a turret that no base takes, because two Sunlamps light the great lamp instead.
    /// </summary>
    private const string Core = "Core";

    private const string Turret = "Turret";
    private const float BeamTicks = 20;

    // A shot starts high up and ends on the ground, so it has to fly this much further than its target.
    private const float Overshoot = 2.5f;
    private const float HeightOnPictures = 2.6f;

    private static readonly List<EBuilding> Made = [];
    private static readonly List<ETurret> Chain = [];
    private static Currency? _coins;

    public static ETurret Popgun => (ETurret)Find("Popgun");
    public static ETurretMega GreatLamp => (ETurretMega)Find("Great lamp");
    public static ETurret Riveter => (ETurret)Find("Riveter");

    /// <summary>A template by name.</summary>
    public static EBuilding Find(string name) => Assets.Find<BuildingCollection>(All)!.FindByName(name)!;

    /// <summary>The lowest level among the turrets with a keyword.</summary>
    internal static int GetLowestLevel(string home) => Chain.Find(turret => Array.IndexOf(turret.Type!.Keywords, home) >= 0)!.Type!.BaseLevel;

    internal static void Make()
    {
        Made.Clear();
        Chain.Clear();
        _coins = Assets.Find<Currency>(Money.Coins);

        foreach (var row in ListRows())
            Add(row);
        ShowBarrels(Chain[0]);
        for (var i = 1; i < Chain.Count; i++)
            Chain[i - 1].Type!.NextUpgrade = Chain[i];

        AddGreatLamp();
        AddRiveter();
        Assets.Add(new BuildingCollection { Name = All, Own = Made.ToArray() });
        Assets.Add(new BuildingFilter { Name = Shown, Source = Assets.Find<BuildingCollection>(All), Keywords = [Turret, $"!{Core}"] });
    }

    private static void Add(Row row)
    {
        var turret = Build<ETurret>(row);
        // The levels begin above those of the kind below.
        turret.Type!.BaseLevel = Chain is [.., { Type: { } below }] ? below.BaseLevel + below.LevelCount : 0;
        turret.Type.RequiredSegmentLevel = row.FusedFrom;
        turret.Type.Cost = row.Price > 0 ? new(_coins, row.Price) : default;
        Foot(row.Home)(turret.SceneObject);
        Finish(turret);
        Chain.Add(turret);
    }

    /// <summary>Makes a turret with its joints, clips, colliders and numbers. The look hangs on the joint that tilts.</summary>
    private static T Build<T>(Row row) where T : ETurret, new()
    {
        var (name, height, shot, levels) = (row.Name, row.Height, row.Shot, row.Levels);
        var body = new SceneObject(name) { Layer = Layers.Pick };
        var turret = body.Add<T>();
        var type = Assets.Add(new TurretType
        {
            Name = name, FileId = row.Id, Description = row.Says, Icon = row.Icon, Keywords = [Turret, row.Home],
            Sound_Select = SoundTable.Find("building"), Sound_Pickup = SoundTable.Find("lift"), Sound_Merge = SoundTable.Find("fuse"),
            Sound_MergeFail = SoundTable.Find("fuse fails"),
            Size = new(2.4f, 2.4f), LevelCount = Math.Max(levels.Length, 1),
        });
        turret.Type = type;
        var head = body.Joint("Head", default);
        row.Stand?.Invoke(head);
        var tilt = head.Joint("Tilt", new(0, height, 0));
        row.Head?.Invoke(tilt);
        turret.YawPivots = [head.Transform];
        turret.PitchPivots = [tilt.Transform];
        turret.AimPivot = tilt.Joint("Muzzle", row.Muzzle).Transform;
        turret.ShootEffect = shot;
        turret.Slottable.PoundEffect = Assets.Find<ImpactEffect>(Impacts.Landing);
        turret.InteractionMask = 1 << Layers.Slots;

        var isBeam = shot is SE_Ray;
        foreach (var level in levels)
            type.LevelConfigs.Add(new()
            {
                Income = new(_coins, level.Coins),
                IncomeInterval = 10,
                Range = level.Range,
                // A beam hits many times a second, each time with a part of the damage.
                HitDamage = isBeam ? Math.Max(1, (int)MathF.Round(level.Damage * level.Shots / (BeamTicks * ((SE_Ray)shot!).Duration))) : level.Damage,
                ShootInterval = 1f / level.Shots,
                ShootCount = 1,
                EnemyDrawDPM = level.Drawn,
            });
        if (!isBeam && levels is [var first, ..] && first.Shots > 1)
        {
            turret.Burst = first.Shots;
            turret.BurstInterval = 0.24f;
        }

        body.Add(new BoxCollider { Centre = new(0, 1.2f, 0), Size = new(2, 2.4f, 2) });
        // The head can be clicked as well. It reaches far beyond its foot, and behind a house nothing else may be
        // visible.
        tilt.AddTouch();
        // A press on the stone below the turret takes the turret, too.
        var stone = body.Joint("Stone", default);
        stone.Layer = Layers.Pick;
        stone.Add(new BoxCollider { Centre = new(0, 0.2f, 0), Size = new(2.7f, 0.4f, 2.7f) });
        var reach = body.Joint("Reach", default);
        reach.Layer = Layers.Slots;
        reach.Add(new SphereCollider { Centre = new(0, 0.8f, 0), Radius = 1 });
        turret.AnimHelper = (TurretAnimHelper)body.Add(new TurretAnimHelper { Turret = turret, ShootPivots = [turret.AimPivot], ShootClip = Recoil(row) });
        return turret;
    }

    /// <summary>The box around an object's own place and all its visible parts.</summary>
    private static Bounds Measure(SceneObject thing)
    {
        var parts = new List<MeshRenderer>();
        thing.GetBelow(parts, includeOff: true);
        var whole = new Bounds(default, default);
        foreach (var part in parts)
        {
            var bounds = part.Mesh!.Bounds.Transformed(thing.Transform.WorldToLocal * part.Transform.LocalToWorld);
            whole = whole.Including(bounds.Min).Including(bounds.Max);
        }
        return whole;
    }

    /// <summary>
    /// Finishes a turret that has all its parts: finds how large pictures show it, and which parts fly when it is
    /// fused.
    /// </summary>
    private static void Finish(ETurret turret)
    {
        // Tall turrets are smaller in pictures, so that they are visible as a whole.
        turret.Type!.DisplayScale = MathF.Min(1, HeightOnPictures / Measure(turret.SceneObject).Max.Y);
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

    /// <summary>Gives the Popgun a second barrel at its second level.</summary>
    private static void ShowBarrels(ETurret popgun)
    {
        var tilt = popgun.PitchPivots[0];
        var (one, two) = (tilt.Find("One")!.SceneObject, tilt.Find("Two")!.SceneObject);
        popgun.RangeParts = [new(1, one), new(2, two)];
        two.Active = false;
    }

    private static void AddGreatLamp()
    {
        var lamp = Build<ETurretMega>(LampRow);
        // The great lamp takes the place of the core.
        lamp.Type!.BaseLevel = Chain[^1].Type!.BaseLevel;
        lamp.Type.RequiredSegmentLevel = 3;
        lamp.ShootInterval = 1.6f;
        lamp.Sound_Unlock = SoundTable.Find("great lamp lit");
        var firstLight = (SE_Ray)Shots.Beam("great lamp", 0.3f, seconds: 6, reach: 150);
        // The first beam ends far out at sea, and scorches nothing there.
        firstLight.ScuffDecal = new();
        lamp.FirstLight = firstLight;
        TurretHeads.GreatLampTower(lamp.SceneObject);
        lamp.ClipUnlocking = new AnimationClip("Lights up", 1);
        for (var side = 0; side < 4; side++)
        {
            var light = lamp.PitchPivots[0].Find($"Side{side}")!.Find($"Light{side}")!.SceneObject;
            lamp.RangeParts.Add(new(1, light));
            light.Active = false;
            // The depth isn't scaled, because a flatter light would be hidden in its lens.
            lamp.ClipUnlocking.Scale(light.Name, static share => new(new Vector2(Scalar.SmoothStep(0, 1, share)), 1));
        }
        Finish(lamp);
        lamp.FuseModel!.IsStatic = true;
    }

    private static void AddRiveter()
    {
        var riveter = Build<ETurret>(RiveterRow);
        // With so few hit points, even the first rifle silences both: the player only has to click one and wait.
        riveter.HitPoints = 20;
        riveter.MaxHitPoints = 20;
        TurretFeet.Hostile(riveter.SceneObject);
        Finish(riveter);
    }

    /// <summary>The clip of a turret that fires. The shot leaves at the clip's mark.</summary>
    private static AnimationClip Recoil(Row row)
    {
        var clip = new AnimationClip($"{row.Name} fires", 0.3f).Tell(0, TurretAnimHelper.ShootEvent);
        row.Recoil?.Invoke(clip);
        return clip;
    }
}
