using Kelmora.Missions;

namespace Kelmora.Bases;

/// <summary>What is said when something happens to a base.</summary>
public sealed class BaseDialogue : Component
{
    public DialogueChannel BaseActivated;
    public DialogueChannel BaseDeactivated;
    public DialogueChannel BaseBeginWave;
    public DialogueChannel BaseEndWaveSuccess;
    public DialogueChannel BaseEndWaveFailure;
}
