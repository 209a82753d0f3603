using System.Runtime.InteropServices;

namespace Kelmora.Zombies;

/// <summary>One zombie: all that its steps need, in 40 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct ZombieData
{
    /// <summary>The random number of the zombie; the low bits hold the kind. 0 marks a free record.</summary>
    public uint Seed;

    /// <summary>The kind, as an index into <see cref="ZSystem.Templates"/>; 255 marks a free record.</summary>
    public byte TemplateId;

    public byte HitPoints;
    public byte DefaultBehaviourId;
    public byte BehaviourId;

    /// <summary>When the zombie was last hit; 0 until the first time.</summary>
    public uint LastHitTimeMS;

    public Vector3 Position;

    /// <summary>Heading in radians from z toward x.</summary>
    public float Rotation;

    public ZombieFlags Flags;

    /// <summary>When the zombie's present behaviour began.</summary>
    public uint BehaviourTimeMS;

    /// <summary>The index of the target in <see cref="ZTargetSystem"/>; -1 for none.</summary>
    public int TargetId;

    public readonly Vector3 Location => Position;
    public readonly Vector2 Forward => new(MathF.Sin(Rotation), MathF.Cos(Rotation));
    public readonly bool IsDead => HitPoints == 0;
    public readonly bool IsFree => Seed == 0;

    public readonly bool HasFlag(ZombieFlags flag) => (Flags & flag) != 0;

    /// <summary>Seconds since the zombie was last hit.</summary>
    public readonly float GetTimeSinceHit(TimeSpan time) => WorldTime.TimeSince(time, LastHitTimeMS);

    /// <summary>Seconds since its present behaviour began.</summary>
    public readonly float GetTimeSinceBehaviour(TimeSpan time) => WorldTime.TimeSince(time, BehaviourTimeMS);

    /// <summary>Moves the zombie. Every move has to go through here, so that the place from which it came is recorded.</summary>
    public void SetLocation(int index, Vector3 location, ZombieBehaviourSystem.ZombieMutables.MovedZombiesData moved)
    {
        moved.PreMoveZombie(index, this);
        Position = location;
        moved.Map?.Follow(index, location);
    }
}
