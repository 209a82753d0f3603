namespace Kelmora.Hud;

/// <summary>Asks the player to press something, and knows when he has.</summary>
[StandIn]
public class UIButtonPrompts : Component
{
    public void RegisterPrompt(string prompt, bool enable) { }
    public bool IsConsumed(string prompt) => true;
}
