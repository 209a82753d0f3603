using Kelmora.Missions;

namespace Kelmora.Bases;

/// <summary>The dialogues that play when something happens to a base.</summary>
public sealed class BaseDialogue : Component
{
    public DialogueChannel BaseActivated;
    public DialogueChannel BaseDeactivated;
    public DialogueChannel BaseBeginWave;
    public DialogueChannel BaseEndWaveSuccess;
    public DialogueChannel BaseEndWaveFailure;
}
