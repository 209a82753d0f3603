namespace Kelmora.Input;

/// <summary>Takes taps only at times: a score above 0 allows one.</summary>
public interface IEntityTappableCondition
{
    float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance);
}
