using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>Shows one side's view, and remembers what it discovered.</summary>
[StandIn]
public class LOSManager : Component
{
    /// <summary>The view as the ground's shader reads it.</summary>
    public virtual Texture? Output => null;

    public virtual void Initialise(LOSSystem system) { }
    public virtual void SetActiveContextId(int context) { }

    /// <summary>Counted: everything is seen while anybody holds the fog away.</summary>
    public virtual void RegisterDisabled(bool enable) { }

    /// <summary>Schedules the picture of a context; -1 is the active one.</summary>
    public virtual void BeginUpdateMap(int context) { }

    /// <summary>Packs what a side discovered into a bitmap of the given size.</summary>
    public virtual void Serialize(int team, Span<byte> bits, int width, int height) { }

    public virtual void Deserialize(int team, ReadOnlySpan<byte> bits, int width, int height) { }
}
