namespace Kelmora.Input;

/// <summary>A thing that can be tapped only at times: whenever its score is above 0.</summary>
public interface IEntityTappableCondition
{
    float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance);
}
