/*
 * Turns any damage into destruction: IssueDamage pays Income, plays the effects and switches the
 * scene object off, while HitTest lets rays find the prop.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>A box or barrel that breaks at the first hit, and pays a little.</summary>
public class PropDestructible : Component, IPlayItem, IWorldItem, IEntityPosition, IEntityDamageable, IEntityRaycastable, IEntityOrderOnClick
{
    private const float Radius = 0.5f;

    public ResourceSet Income;
    public ParticleSystem? DestroyParticles;
    public AudioClipBundle? Sound_Destroy;

    public Vector3 Position => Transform.Position;

    public World? World => GetAbove<World>();

    public virtual void IssueDamage(in DamageEvent damage)
    {
        // The amount of damage is not read. An inactive object is ignored, so a second hit in the
        // same blast does not pay again. Without a world the prop stays whole.
        if (!SceneObject.Active || World is not { } world)
            return;
        world.Play?.Deliver(Income);
        world.Effects?.SpawnParticleAt(DestroyParticles, Position);
        Sound_Destroy.Begin().SetPosition(Position).Play();
        SceneObject.Active = false;
    }

    public virtual float HitTest(Ray ray, float distance) => MonoEntityExt.HitTest(Position, ray, Radius, distance);
}
