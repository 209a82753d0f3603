namespace Kelmora.Mathematics;

/// <summary>The data of one instance in an <see cref="InstancedBatch{InstanceT}"/>.</summary>
public interface IBatchInstance
{
    /// <summary>True while the instance's slot is in use; false for the default value.</summary>
    bool IsValid { get; }

    float StartTime { set; }
    float EndTime { set; }
    Vector3 Position { set; }
}
