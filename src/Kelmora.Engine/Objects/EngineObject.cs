using System.Threading;

namespace Kelmora.Engine;

/// <summary>
/// Base of everything that the engine compares by identity and can destroy: objects, components, assets.
/// </summary>
public abstract class EngineObject
{
    // High enough to differ from the small numbers that the game itself gives out as ids.
    private static int _lastId = 999_999;

    /// <summary>Never 0, and unique while the process runs.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    internal bool IsDestroyed { get; set; }

    /// <summary>The copy of this object while a tree that contains it is being copied; null otherwise.</summary>
    internal EngineObject? CopyTwin { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}
