namespace Kelmora.Rendering;

/// <summary>What is seen, heard and felt where something lands.</summary>
[StandIn]
public class ImpactEffect : Asset
{
    public virtual void InvokeAt(Vector3 position, float intensity) { }
}
