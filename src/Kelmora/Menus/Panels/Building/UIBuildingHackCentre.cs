/*
 * Keeps the score and bonus texts in step with the building, and charges a token for opening the
 * game. OnAfterFrame rewrites the texts when the last score gives a new key, while a scores
 * callback, held from Activate to Deactivate, forces a rewrite. Opening goes through OpenForToken,
 * which either reaches the base class's ToggleSubPanel or offers an advert for more tokens.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>The panel of the building with the minigame: the scores, the bonus, and the tokens that a game costs.</summary>
public class UIBuildingHackCentre : UIEntityWithSubPanel, Leaderboard.IOnScoresCallback
{
    private const int HashOffset = 1024;
    private const int TokensPerAdvert = 3;

    public Leaderboard? Leaderboard;
    public UIMinigameTokens? Tokens;

    private int _hash;

    public override void InitialiseAndShow(Component? component)
    {
        Leaderboard?.Require(true);
        base.InitialiseAndShow(component);
        // Runs after the base call, which sets the Component that UpdateText reads. Forced,
        // because another building may have the same last score.
        UpdateText(force: true);
        if (component is IMinigameBuilding game)
            Tokens?.Initialise(game);
    }

    public override void Activate()
    {
        base.Activate();
        Leaderboard?.RegisterOnScoresChanged(this, true, prewarm: true);
    }

    public override void Deactivate()
    {
        Leaderboard?.RegisterOnScoresChanged(this, false);
        base.Deactivate();
    }

    public virtual void NotifyScoresChanged()
    {
        // If no living building is there to update, the zero stays and a later frame still
        // rewrites the texts.
        _hash = 0;
        UpdateText(force: true);
    }

    /// <summary>Called by the button that opens the game for a token.</summary>
    public override void ToggleSubPanel() => OpenForToken().Forget();

    public async ValueTask OpenLeaderboard()
    {
        if (!GamesService.IsLoggedIn)
            await GamesService.Login(silent: false);
        if (Leaderboard is not null)
            GamesService.ShowLeaderboardsUI(Leaderboard.ServiceId);
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        UpdateText(force: false);
    }

    private void UpdateText(bool force)
    {
        if (Component is not EBuildingHackCentre centre || !centre.IsAlive())
            return;
        // The offset sets a last score of 0 (key 1024) apart from the cleared hash 0.
        var key = centre.LastScore + HashOffset;
        if (!force && key == _hash)
            return;
        _hash = key;
        DynamicText.SetDynamic("HScore", centre.HighestScore, NumberFormat.Clicker);
        DynamicText.SetDynamic("LScore", centre.LastScore, NumberFormat.Clicker);
        DynamicText.SetDynamic("Bonus", centre.BonusPercent < 1 ? "No Bonus" : $"+{centre.BonusPercent}%");
        DynamicText.Push();
    }

    private async ValueTask OpenForToken()
    {
        var game = Component as IMinigameBuilding;
        // Without a Tokens display the game opens and ConsumeToken isn't called.
        if (Tokens is null || game?.ConsumeToken() == true)
        {
            base.ToggleSubPanel();
            return;
        }
        if (game is null || !AdvertOffers.RequireAdvert() || PlayUI?.DLG_ConfirmRef is not { } reference || await reference is not { } box)
            return;
        // The building may be gone after the two waits. The advert adds three tokens but doesn't
        // open the game, so the player has to press again.
        if (await box.Begin("No tokens", "You can watch an ad to refresh your tokens", "Watch") && await AdvertOffers.Watch() && ((Component)game).IsAlive())
            game.DeltaTokens(TokensPerAdvert);
    }
}
