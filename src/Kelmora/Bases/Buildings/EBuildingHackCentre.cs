/*
 * Turns the best score of a minigame into a lasting rise of the income factor of the base that
 * holds the building. SetContainer registers the building with the store of that base, and Apply
 * adds the bonus to the store's state. Minigame_Result and Serialize can both change the best
 * score, so each marks the store dirty when the percentage differs afterwards. Tokens are counted
 * apart from the scores and don't affect the bonus.
 */
using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Persistence;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>
/// A building with a minigame that is played for tokens. The best score raises the income of its base for good.
/// </summary>
public sealed class EBuildingHackCentre : EBuildingWithExternalPanel, IMinigameBuilding, IConstructionCallback, ISerializable,
    IModificationSustained, IEntityWithDynamicText
{
    private const int FirstTokens = 3;
    private const int ScorePerPercent = 100;
    private const int LeastCelebrated = 10;

    public Leaderboard? Leaderboard;
    public Sprite? Sprite_HighScore;

    private UIHackMinigame? _minigameUI;
    /// <summary>
    /// The store that this building is registered with, or null outside a base.
    /// </summary>
    private StoreContext? _upgraded;

    public int HighestScore { get; private set; }
    public int LastScore { get; private set; }
    public int TokenCount { get; set; }
    public int MaxTokenCount => FirstTokens;

    /// <summary>The bonus on the base's income: one percent for each 100 points, rounded up.</summary>
    public int BonusPercent => GetBonus100(HighestScore);

    /// <summary>
    /// The division drops the remainder and any positive score adds one: 0 gives 0, 1 to 99 give 1,
    /// 100 gives 2 and 250 gives 3.
    /// </summary>
    public static int GetBonus100(int score) => score / ScorePerPercent + (score > 0 ? 1 : 0);

    public bool ConsumeToken()
    {
        if (TokenCount <= 0)
            return false;
        TokenCount--;
        return true;
    }

    public void DeltaTokens(int amount) => TokenCount += amount;

    public void NotifyConstructed() => TokenCount = FirstTokens;

    /// <summary>The bonus lasts as long as the building stands, whether it has power or not.</summary>
    public override void SetContainer(IEntityContainer? container)
    {
        if (ReferenceEquals(container, Container))
            return;
        // Leaves the old store before the base call changes the container; Segment is read only
        // afterwards, to find the new store.
        _upgraded?.RegisterSustainedModification(this, false);
        base.SetContainer(container);
        _upgraded = Segment?.StoreContext;
        _upgraded?.RegisterSustainedModification(this, true);
    }

    public bool Verify(StoreContext context) => context is StoreContext_BaseSegment;

    public bool Apply(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store)
            return false;
        // Adds to the factor instead of multiplying it: a best score of 250 adds 0.03.
        store.GetMutatableState().StandardIncomeFactor += BonusPercent / 100f;
        return true;
    }

    /// <summary>Takes the score of a finished game.</summary>
    public void Minigame_Result(int score)
    {
        // Taken before the score changes, to compare below. A rise from 120 to 180 stays at 2
        // percent and leaves the store alone.
        var before = BonusPercent;
        LastScore = score;
        HighestScore = Math.Max(HighestScore, score);
        if (score > 0 && Leaderboard is { } board)
            board.NotifyScoreAchieved((long)score * board.MultiplierBase);
        if (BonusPercent != before)
            _upgraded?.MarkStateDirty();
        NotifyWorked();
        // HighestScore already includes this game, so equalling the best score counts too. Scores
        // up to 10 only get the notice.
        if (score > LeastCelebrated && score >= HighestScore)
            ShowHighScoreReveal().Forget();
        else
            Game.Instance?.PlayUI?.ShowNotice(Name, $"Score: {score}. The best game had {HighestScore}.", Type?.Icon);
    }

    public void PushDynamicText(DynamicText text)
    {
        var stats = text.GetDynamic("Stats");
        if (stats.Hash != BonusPercent)
            stats.SetValue(BonusPercent > 0 ? $"Plain wages +{BonusPercent}%" : "A good game raises the wages.", BonusPercent);
    }

    public void Serialize(JBScope scope)
    {
        var before = BonusPercent;
        var (best, last, tokens) = (HighestScore, LastScore, TokenCount);
        if (!scope.CanReadOrWrite())
            return;
        scope.SerializeVariant(ref best);
        scope.SerializeVariant(ref last);
        // Data that ends after the two scores has no token count, so the building then gets the
        // first tokens.
        if (scope.CanReadOrWrite())
            scope.SerializeVariant(ref tokens);
        else
            tokens = FirstTokens;
        HighestScore = Math.Max(0, best);
        LastScore = Math.Max(0, last);
        TokenCount = Math.Max(0, tokens);
        if (BonusPercent != before)
            _upgraded?.MarkStateDirty();
    }

    protected override void PreparePage(UIPage page)
    {
        _minigameUI = page as UIHackMinigame;
        if (_minigameUI is null)
            return;
        _minigameUI.OnResult = Minigame_Result;
        // Gives back one token when the page reports that the game was not played.
        _minigameUI.OnUnplayed = () => DeltaTokens(1);
    }

    /// <summary>Shows the new high score once the page of the minigame has closed.</summary>
    private async ValueTask ShowHighScoreReveal()
    {
        if (Game.Instance is not { PlayUI.SpecialRevealRef: { } reference } || await reference is not { } reveal)
            return;
        // Waits for the open page first; the score shown is the best one at the time the reveal
        // begins.
        if (_minigameUI is { IsActive: true } page)
            await page;
        reveal.Begin("New High Score", $"You scored {HighestScore}!", Sprite_HighScore);
    }
}
