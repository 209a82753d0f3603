namespace Kelmora.Bases;

/// <summary>Keeps the horde out for as long as it stands.</summary>
[StandIn]
public class EFence : EStructure
{
    public BaseSegment[] BaseSegments = [];
}
