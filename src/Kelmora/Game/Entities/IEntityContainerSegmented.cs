using Kelmora.Bases;

namespace Kelmora;

/// <summary>A container that lies in a base.</summary>
public interface IEntityContainerSegmented : IEntityContainer
{
    BaseSegment? Segment { get; }
}
