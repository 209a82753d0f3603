/*
 * Moves shells along a curve fixed by two end points and two tangents, not by simulated gravity.
 * BeginEffect chooses the tangents and the flight time, then OnAfterFrame calls Fly until the time
 * is up. The shell then explodes through NotifyBulletHit at CurrentTarget, whatever stood in its
 * way, and leaves the list. Damage goes to an area, so the hit carries no target.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>Throws a shell in an arc that explodes at the place it was aimed at.</summary>
public sealed partial class SE_Projectile : ShotEffect<SE_Projectile.ProjectileInstance>
{
    private const float LaunchTangent = 10;
    private const float LandTangent = -10;
    /// <summary>
    /// Must stay below the size of LandTangent, so that every shell still comes down at its end.
    /// </summary>
    private const float LandSpread = 8;

    /// <summary>Added to the length of the way, so that short throws do not arrive at once.</summary>
    private const float ExtraWay = 9;

    public SceneObject? VisualsTemplate;
    public ParticleSystem? ExplosionParticles;
    public float DamageRange = 2;

    /// <summary>The damage of a shell that no shooter deals himself.</summary>
    public int DefaultDamage = 5;

    /// <summary>
    /// Divides the root of the way, so it is not in metres per second: four times the way takes
    /// twice the time. At 0 a shell would never land.
    /// </summary>
    public float LaunchSpeed = 20;

    public sealed class ProjectileInstance : Instance
    {
        public Vector3 LaunchVelocity;
        public Vector3 LandVelocity;
        public Vector3 Velocity;
        public SceneObject? Visuals;
    }

    public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
    {
        var spread = Chance.InDisc() * LandSpread;
        var shell = new ProjectileInstance
        {
            HitIntercept = intercept,
            LaunchVelocity = source.Forward * LaunchTangent,
            LandVelocity = new(spread.X, LandTangent + spread.Y, 0),
        };
        shell.Velocity = shell.LaunchVelocity;
        shell.InitialiseSource(source);
        shell.InitialiseTarget(target);
        // Estimates the curve's length from points half a tangent inside each end. For a level
        // throw over 20 metres without spread this is about 15.8, giving a flight of √24.8 / 20,
        // or 0.25 seconds.
        var way = Vector3.Distance(source.Position + shell.LaunchVelocity / 2, target - shell.LandVelocity / 2);
        shell.InitialiseTiming(Clock.Time, MathF.Sqrt(way + ExtraWay) / LaunchSpeed);
        Instances.Add(shell);
        Sound_Begin.Begin().SetPosition(source.Position).Play();
        return shell;
    }

    public override void NotifyBulletHit(Instance instance, int index, float time, ShootHit hit)
    {
        World?.Effects?.SpawnParticleAt(ExplosionParticles, hit.Position);
        base.NotifyBulletHit(instance, index, time, hit);
        if (instance.HitIntercept is null)
            IssueDamage(hit.Target, new DamageEvent(DefaultDamage, hit.Position, default, default), instance.DamageMask);
    }

    /// <summary>Damages every target near the explosion.</summary>
    public override void IssueDamage(GenericTarget target, in DamageEvent damage, GenericTarget.TargetTypes mask) =>
        World?.IssueDamageArea(damage, DamageRange, mask);

    /// <summary>
    /// Serves shells removed before they land; landing clears Visuals itself.
    /// </summary>
    protected override void Release(ProjectileInstance shell) => shell.Visuals?.Destroy();

    protected override void OnAfterFrame()
    {
        for (var i = 0; i < Instances.Count;)
        {
            var shell = Instances[i];
            if (!shell.IsComplete)
            {
                Fly(shell);
                i++;
                continue;
            }
            shell.Visuals?.Destroy();
            shell.Visuals = null;
            // The shell is removed even if a hit handler throws, or it would explode again in
            // every frame. The index stays, as the next shell moves into its place.
            try
            {
                NotifyBulletHit(shell, i, Clock.Time, new ShootHit(GenericTarget.None, shell.CurrentTarget, 0, 1));
            }
            finally
            {
                Instances.Remove(shell);
            }
        }
    }

    private void Fly(ProjectileInstance shell)
    {
        var progress = (Clock.Time - shell.BeginTime) / shell.Duration;
        // CurrentTarget is read anew in each frame, so changing it in flight bends the curve.
        // Velocity is the change per whole flight, not per second, and is set even when there is
        // nothing to show.
        var position = ComputeBezier(
            shell.InitialSource, shell.LaunchVelocity, shell.CurrentTarget, shell.LandVelocity, progress, out shell.Velocity);
        if (!VisualsTemplate.IsAlive())
            return;
        shell.Visuals ??= Template.Instantiate(VisualsTemplate, SceneObject);
        shell.Visuals.Transform.Position = position;
        shell.Visuals.Transform.Rotation = Turn.Look(shell.Velocity) * VisualsTemplate.Transform.LocalRotation;
    }
}
