namespace Kelmora.Mathematics;

/// <summary>A value drawn by an <see cref="InstancedBatch{InstanceT}"/>; all zero by default.</summary>
public interface IBatchInstance
{
    /// <summary>Whether its slot is still in use.</summary>
    bool IsValid { get; }

    float StartTime { set; }
    float EndTime { set; }
    Vector3 Position { set; }
}
