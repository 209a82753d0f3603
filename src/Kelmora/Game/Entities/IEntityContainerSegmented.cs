using Kelmora.Bases;

namespace Kelmora;

/// <summary>A container that belongs to a base.</summary>
public interface IEntityContainerSegmented : IEntityContainer
{
    BaseSegment? Segment { get; }
}
