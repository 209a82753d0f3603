using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>The tokens for a game, in a row.</summary>
[StandIn]
public class UIMinigameTokens : Component
{
    public IMinigameBuilding? Minigame { get; private set; }

    public virtual void Initialise(IMinigameBuilding? building) => Minigame = building;
}
