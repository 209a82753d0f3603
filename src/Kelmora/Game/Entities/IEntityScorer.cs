using Kelmora.Units;

namespace Kelmora;

/// <summary>Says how good a target is; 0 or less rejects it.</summary>
public interface IEntityScorer
{
    float ComputeScore(GenericTarget target);
}
