using Kelmora.Content.Models;
using Kelmora.Content.Pages;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;
using Kelmora.Store;
using Kelmora.WorldLogic;

namespace Kelmora.Content.Kinds;

/// <summary>
/// Things that fly by or fall down and can be clicked: the radio balloons of the Tourist Board, and supplies.
/// </summary>
public static class Satellites
{
    /// <summary>The tag of every balloon that flies.</summary>
    public const string BalloonTag = "Balloon";

    /// <summary>
    /// Makes the balloons. Two of three are free; for the third, the player first has to watch an advert.
    /// </summary>
    public static ESatellite[] MakeBalloons() => [MakeBalloon(1, isFree: true), MakeBalloon(1, isFree: true), MakeBalloon(5, isFree: false)];

    /// <summary>Makes the supplies that the Big Ear calls for its base.</summary>
    public static ESatellite MakeSupply()
    {
        var supply = Make("Supplies", 2, isFree: true);
        supply.RequireTapAfterCrash = true;
        supply.PackageGO = Gifts.Chest(supply.SceneObject);
        // Three fall at a time, most of them behind a house, so they need an icon.
        supply.IconType = EntityIconsPage.Gift;
        return supply;
    }

    private static ESatellite MakeBalloon(int minutes, bool isFree)
    {
        var radio = Make("Radio", minutes, isFree);
        // A radio with an advert lies there until that was watched, maybe behind a house, so it needs an icon.
        radio.RequireTapAfterCrash = !isFree;
        radio.IconType = isFree ? null : EntityIconsPage.Gift;
        radio.PackageGO = Gifts.Radio(radio.SceneObject.Joint("Box", new(0, 0.35f, 0)));

        var balloon = Make("Radio balloon", minutes, isFree);
        balloon.PackageTemplate = radio;
        balloon.SoundBegin = SoundTable.Find("Morse");
        var sway = Gifts.Balloon(balloon.SceneObject);
        balloon.PackageGO = Gifts.Radio(sway);
        balloon.SceneObject.Add(new ClipPlayer
        {
            Clip = new AnimationClip("Sway", 6, loops: true)
                .Turn("Balloon", share => new(3 * MathF.Sin(share * MathF.Tau), 0, 2 * MathF.Cos(share * MathF.Tau))),
            PlayOnEnable = true,
        });
        balloon.SceneObject.Add(new SphereCollider { Centre = new(0, 1.6f, 0), Radius = 3 });
        balloon.SceneObject.Add(new VariableBindingEntity { Variables = [BalloonTag] });
        return balloon;
    }

    private static ESatellite Make(string name, int minutes, bool isFree)
    {
        var satellite = new SceneObject(name) { Layer = Layers.Pick }.Add<ESatellite>();
        satellite.MinutesOfIncome = minutes;
        satellite.RequireAdwatch = !isFree;
        satellite.CrashParticles = Bursts.Dust;
        satellite.SoundCacheDrop = SoundTable.Find("sinks");
        satellite.SoundCacheCrash = SoundTable.Find("crate lands");
        satellite.SceneObject.Add(new SphereCollider { Centre = new(0, 0.5f, 0), Radius = 0.9f });
        return satellite;
    }
}
