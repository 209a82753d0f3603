using Kelmora.Units;

namespace Kelmora;

/// <summary>Rates targets. The highest score is the best; 0 or less rejects the target.</summary>
public interface IEntityScorer
{
    float ComputeScore(GenericTarget target);
}
