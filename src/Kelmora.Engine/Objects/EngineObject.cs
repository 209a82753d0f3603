using System.Threading;

namespace Kelmora.Engine;

/// <summary>What the engine tells apart by identity and can destroy: objects, components, assets.</summary>
public abstract class EngineObject
{
    // High enough that ids never meet the small numbers the game hands out itself.
    private static int _lastId = 999_999;

    /// <summary>Non-zero and unique for the life of the process.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref _lastId);

    public virtual string Name { get; set; } = "";

    internal bool IsDestroyed { get; set; }

    /// <summary>The copy of this, while a tree that holds it is being copied.</summary>
    internal EngineObject? CopyTwin { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";
}
