using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

// The chain of bases, with everything that stands in them.
internal static partial class GameScene
{
    private static void BuildBases(Play play)
    {
        play.TurretTypes = Assets.Find<BuildingFilter>(Turrets.Shown);
        play.AllStructures = Assets.Find<BuildingCollection>(Structures.All);
        BuildFuser(play);
        // The bases are in the order of the chain.
        ShoreBase.Build(play);
        var hilltop = HilltopBase.Build(play);
        QuarryBase.Build(play, hilltop);
        RidgeBase.Build(play);
        LighthouseBase.Build(play);
    }

    /// <summary>Builds the component that shows how two turrets are fused into one.</summary>
    private static void BuildFuser(Play play)
    {
        var fuser = new SceneObject("Fuser", play.SceneObject);
        play.TurretFuse = (TurretFuse)fuser.Add(new TurretFuse
        {
            CrateTemplate = Crates.Turret,
            Busy = new BusyReference { Name = "Fuse", Importance = 1 },
            NewBusy = new BusyReference { Name = "New turret", Importance = Busy.Id_Zoomer },
            FuseEffect = (FuseEffect)new SceneObject("Flight of parts", play.SceneObject).Add(new FuseEffect
            {
                FuseBeginEffect = Assets.Find<ImpactEffect>(Impacts.PartsLeave),
                FuseTick = SoundTable.Find("snap"),
                FuseEndEffect = Assets.Find<ImpactEffect>(Impacts.PartsMeet),
            }),
        });
    }
}
