using Kelmora.Bases;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The tokens of a building with a minigame, in a row: those that it has, and empty places.</summary>
public class UIMinigameTokens : Component
{
    public UIMinigameToken? TokenImage;

    private UIItemBinding<int, UIMinigameToken>? _tokens;

    public IMinigameBuilding? Minigame { get; private set; }

    public void Initialise(IMinigameBuilding? building) => Minigame = building;

    protected override void OnFrame()
    {
        if (TokenImage is null)
            return;
        _tokens ??= new(TokenImage);
        using var row = _tokens.BeginFilling();
        if (Minigame is not { } game || !((Component)game).IsAlive())
            return;
        for (var i = 0; i < Math.Max(game.TokenCount, game.MaxTokenCount); i++)
            row.RequireItem(i).SetEnabled(i < game.TokenCount);
    }
}
