using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;
using Kelmora.Missions;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

/// <summary>What all plants that spray spores have in common, those of the land and those of a mission.</summary>
internal static class BloomPlants
{
    /// <summary>Gives a plant its shape, its clouds and its sounds.</summary>
    public static void Dress(EBloomSporePlant plant)
    {
        plant.ExplosionEffect = Assets.Find<ImpactEffect>(Impacts.Bloom);
        plant.ChargeParticles = Bursts.Pollen;
        plant.BlowParticles = Bursts.SporeSpray;
        plant.Sound_Charge = SoundTable.Find("bloom plant swells");
        plant.Sound_Blow = SoundTable.Find("bloom plant");
        plant.SceneObject.Part("Leaves", Finds.BloomLeaves());
        plant.SceneObject.Part("Buds", Finds.BloomBuds());
        plant.SceneObject.Add(new SphereCollider { Centre = new(0, 0.8f, 0), Radius = 1.2f });
    }
}
