using System.Runtime.InteropServices;

namespace Kelmora.Zombies;

/// <summary>One zombie: all that its steps need, in 40 bytes. It stands where the ground says, so its place is its position.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct ZombieData
{
    /// <summary>Its luck; the kind lies in the low bits. 0 marks a free record.</summary>
    public uint Seed;

    /// <summary>The kind, as an index into <see cref="ZSystem.Templates"/>; 255 marks a free record.</summary>
    public byte TemplateId;

    public byte HitPoints;
    public byte DefaultBehaviourId;
    public byte BehaviourId;

    /// <summary>0 until it is hit for the first time.</summary>
    public uint LastHitTimeMS;

    public Vector3 Position;

    /// <summary>Heading in radians from z toward x.</summary>
    public float Rotation;

    public ZombieFlags Flags;

    /// <summary>When its present behaviour began.</summary>
    public uint BehaviourTimeMS;

    /// <summary>An index of <see cref="ZTargetSystem"/>; -1 without a target.</summary>
    public int TargetId;

    public readonly Vector3 Location => Position;
    public readonly Vector2 Forward => new(MathF.Sin(Rotation), MathF.Cos(Rotation));
    public readonly bool IsDead => HitPoints == 0;
    public readonly bool IsFree => Seed == 0;

    public readonly bool HasFlag(ZombieFlags flag) => (Flags & flag) != 0;

    /// <summary>Seconds.</summary>
    public readonly float GetTimeSinceHit(TimeSpan time) => WorldTime.TimeSince(time, LastHitTimeMS);

    /// <inheritdoc cref="GetTimeSinceHit"/>
    public readonly float GetTimeSinceBehaviour(TimeSpan time) => WorldTime.TimeSince(time, BehaviourTimeMS);

    /// <summary>Every move goes through here, so that the moved zombies know where each came from.</summary>
    public void SetLocation(int index, Vector3 location, ZombieBehaviourSystem.ZombieMutables.MovedZombiesData moved)
    {
        moved.PreMoveZombie(index, this);
        Position = location;
        moved.Map?.Follow(index, location);
    }
}
