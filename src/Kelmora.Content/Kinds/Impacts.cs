/*
 * Registers the effects of impacts under the names that the constants hold. Make lists them, and
 * Add joins sound, particles and camera shake into one asset for each. Other code finds an effect
 * by its constant, as Shots.Beam does with Beam, so Make has to run first.
 */
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Particles;
using Kelmora.Rendering;

namespace Kelmora.Content.Kinds;

/// <summary>
/// What the player sees, hears and feels where something lands. Found as
/// <c>Assets.Find&lt;ImpactEffect&gt;(Impacts.Landing)</c>.
/// </summary>
public static class Impacts
{
    public const string Landing = "Landing";
    public const string Explosion = "Explosion";
    public const string Bump = "Bump";
    public const string Beam = "Beam";

    /// <summary>The effect of a beacon that the horde has put out.</summary>
    public const string Lost = "Lost";

    public const string RockFall = "Rock fall";
    public const string Bloom = "Bloom";
    public const string PartsLeave = "Parts leave";
    public const string PartsMeet = "Parts meet";

    internal static void Make()
    {
        Add(Landing, 0.05f, 0.1f, "crate lands", Bursts.DustRing);
        Add(Explosion, 0.2f, 0.15f, "bang", Bursts.Explosion);
        Add(Bump, 0.08f, 0.05f, "bump", Bursts.Dust);
        Add(RockFall, 0.4f, 0.25f, "rock fall", Bursts.RockFall);
        Add(Bloom, 0.05f, 0.05f, "bloom plant", Bursts.Spores);
        // Shares shake and particles with Explosion; only the sound tells the two apart.
        Add(Lost, 0.2f, 0.15f, "lost", Bursts.Explosion);
        Add(PartsLeave, 0, 0, "lift", Bursts.PartsLeave);
        Add(PartsMeet, 0, 0, null, Bursts.PartsMeet);
        Add(Beam, 0.01f, 0, "soft hit", Bursts.Feathers);
    }

    /// <summary>
    /// A null sound skips the lookup and leaves the effect silent, as for PartsMeet.
    /// </summary>
    private static void Add(string name, float shake, float swing, string? sound, ParticleSystem particles)
    {
        var impact = Assets.Add(new ImpactEffect { Name = name, Sound = sound is null ? null : SoundTable.Find(sound), Particles = particles });
        // Copies the shake that a new ImpactEffect has and replaces two values, so its other
        // settings stay as they were.
        impact.CameraShake = impact.CameraShake with { Intensity = shake, Swing = new(0, swing, 0) };
    }
}
