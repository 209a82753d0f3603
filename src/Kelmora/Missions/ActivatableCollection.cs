namespace Kelmora.Missions;

/// <summary>A set of things to find or open, saved as bits.</summary>
[StandIn]
public class ActivatableCollection : Component
{
    public virtual uint GeneratePackedInt() => 0;
    public virtual void RestorePackedInt(uint state) { }
}
