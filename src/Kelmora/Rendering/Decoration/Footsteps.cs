using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

/// <summary>
/// Leaves dust and footprints where feet touch the ground, and splashes in shallow water. Belongs on the object of the animator.
/// </summary>
public sealed class Footsteps : Component, IAnimationEvents
{
    /// <summary>The name of the event in clips when a foot touches the ground. Its value is the index of the foot.</summary>
    public const string Mark = "Footstep";

    private const float WaterLevel = -2;
    private const float InWater = -1.8f;
    private const float PrintSize = 0.3f;
    private const float PrintSeconds = 2;

    public Transform[] Feet = [];
    public ParticleSystem? WaterFootstep;
    public ParticleSystem? LandFootstep;
    public Sprite? FootstepSprite;

    public void Footstep(int id)
    {
        if ((uint)id >= (uint)Feet.Length || GetAbove<World>()?.Effects is not { } effects)
            return;
        var foot = Feet[id];
        if (foot.Position.Y < InWater && WaterFootstep is not null)
        {
            effects.SpawnParticleAt(WaterFootstep, foot.Position with { Y = WaterLevel });
            return;
        }
        if (LandFootstep is null)
            return;
        var place = foot.Position with { Y = Transform.Position.Y };
        effects.SpawnParticleAt(LandFootstep, place);
        if (FootstepSprite is null)
            return;
        var way = foot.Up;
        effects.SplatsMesh?.AddInstance(new()
        {
            Sprite = FootstepSprite,
            Position = place,
            Facing = new Vector2(way.X, way.Z) * PrintSize,
            StartTime = Clock.Time,
            EndTime = Clock.Time + PrintSeconds,
        });
    }

    void IAnimationEvents.OnAnimationEvent(string name, int value)
    {
        if (name == Mark)
            Footstep(value);
    }
}
