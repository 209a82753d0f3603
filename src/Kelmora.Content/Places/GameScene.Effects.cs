/*
 * Fills the world's effects system with its meshes, sounds and templates, then adds the flashes,
 * the ability manager and the sparks of the horde. BuildEffects stores the system in world.Effects
 * at once, and BuildHands later takes it and its SplatsMesh from there to draw paths. So this has
 * to run before BuildHands, which otherwise leaves the path display out without an error. The play
 * needs its World and its PremiumResource beforehand, because both are read here.
 */
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Places;

// The effects that flash, burst, float or mark a place.
internal static partial class GameScene
{
    private static void BuildEffects(Play play)
    {
        var world = play.World!;
        var effects = world.Effects = AddSystem<Effects>(world, "Effects");
        effects.SpawnEffectTemplate = Bursts.Dust;
        effects.ExplosionEffectTemplate = Bursts.Explosion;
        effects.Sound_Break = SoundTable.Find("box breaks");
        effects.BulletsMesh = (BulletsMesh)effects.SceneObject.Add(new BulletsMesh { SplatMaterial = new Material("Bullet"), DefaultStretchTime = 0.03f });
        effects.SplatsMesh = (SplatsMesh)effects.SceneObject.Add(new SplatsMesh { SplatMaterial = new Material("Splat") });
        effects.HealthBars = (HealthbarMesh)effects.SceneObject.Add(new HealthbarMesh { Material = new Material("HealthBar") });
        effects.ResourceZoomer = effects.SceneObject.Add<ResourceZoomer>();
        effects.ResourceZoomer.DefaultType = new() { SoundTickOut = SoundTable.Find("coin"), SoundTickFinal = SoundTable.Find("coins") };
        // The premium resource has its own entry with another sound. No final sound is set in it,
        // unlike in the default type.
        effects.ResourceZoomer.Types = [new() { Currency = play.PremiumResource, SoundTickOut = SoundTable.Find("gem") }];
        effects.NumberDisplayPool = BuildNumbers(world);
        world.MonoEffects = AddSystem<MonoEntityEffects>(world, "Flashes");

        play.AbilityManager = (AbilityManager)play.SceneObject.Add(new AbilityManager { VisualsTemplate = GroundMarks.Interact() });
        effects.SceneObject.Add(new HordeSparks { HitTemplate = Bursts.Feathers, DeathTemplate = Bursts.Seeds });
    }

    private static NumberDisplayPool BuildNumbers(World world)
    {
        var pool = AddSystem<NumberDisplayPool>(world, "Numbers");
        // The template hangs below the pool's own object. The inner Add runs first, so the label
        // is already on this object when the NumberDisplay that refers to it is added.
        var number = new SceneObject("Number", pool.SceneObject);
        pool.NumberDisplayTemplate =
            (NumberDisplay)number.Add(new NumberDisplay
            {
                Text = (WorldLabel)number.Add(new WorldLabel
                {
                    Size = 0.8f, RimColor = Paint.Navy,
                    RimWidth = 0.1f
                })
            });
        return pool;
    }
}
