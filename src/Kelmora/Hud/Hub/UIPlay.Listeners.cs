using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Hud;

// The listeners of the HUD. A new listener is told of the present state at once, and a leaving one is told of it once more.
public partial class UIPlay
{
    private readonly List<IPlayListener> _playListeners = [];
    private readonly List<IActiveSegmentListener> _segmentListeners = [];

    private event Action<Component>? onActiveChanged;
    private event Action<Play, bool>? onPlay;
    private event Action<World, bool>? onWorld;

    public void RegisterOnPlay(Action<Play, bool> callback, bool enable)
    {
        if (enable)
            onPlay += callback;
        else
            onPlay -= callback;
        if (Play is { } play)
            callback(play, enable);
    }

    public void RegisterOnPlay(IPlayListener listener, bool enable)
    {
        _playListeners.AddRemove(listener, enable);
        if (Play is { } play)
            listener.RegisterPlay(play, enable);
    }

    public void RegisterOnWorld(Action<World, bool> callback, bool enable)
    {
        if (enable)
            onWorld += callback;
        else
            onWorld -= callback;
        if (World is { } world)
            callback(world, enable);
    }

    /// <summary>Adds a callback that is told of the base or squad that comes into view.</summary>
    public void RegisterOnActiveChanged(Action<Component> callback, bool enable)
    {
        if (enable)
            onActiveChanged += callback;
        else
            onActiveChanged -= callback;
        if (GetActiveComponent() is { } active)
            callback(active);
    }

    public void RegisterOnActiveSegment(IActiveSegmentListener listener, bool enable)
    {
        _segmentListeners.AddRemove(listener, enable);
        if (ActiveSegment is { } segment)
            listener.RegisterActiveSegment(segment, enable);
    }

    private void SetPlay(Play? play)
    {
        if (Play is { } old)
            TellPlay(old, false);
        Play = play;
        SetWorld(play?.World);
        if (play is not null)
            TellPlay(play, true);
    }

    private void TellPlay(Play play, bool enable)
    {
        onPlay.Each(listener => listener(play, enable));
        WatcherList.Tell(_playListeners, (play, enable), static (listener, change) => listener.RegisterPlay(change.play, change.enable));
    }

    private void SetWorld(World? world)
    {
        if (World is { } old)
        {
            onWorld.Each(listener => listener(old, false));
            if (old.BattleSystem is { } battles)
            {
                battles.OnBattleComplete -= EndBattle;
                battles.OnBattleBegin -= BeginBattle;
            }
        }
        World = world;
        if (world is null)
            return;
        if (world.BattleSystem is { } system)
        {
            system.OnBattleComplete += EndBattle;
            system.OnBattleBegin += BeginBattle;
        }
        onWorld.Each(listener => listener(world, true));
    }

    private void BeginBattle(BattleSystem.Instance battle)
    {
        // The news of a lost wave must not lie over the next one, which the player may call at once.
        if (SpecialRevealRef?.GetObjectNoLoad() is { IsActive: true } news)
            news.NavigateAway();
        ShowBattle(battle).Forget();
    }

    private void EndBattle(BattleSystem.Instance battle) => ShowResult(battle).Forget();

    private async ValueTask ShowBattle(BattleSystem.Instance battle)
    {
        if (BattlePanel is { } reference && await reference is { } panel)
            panel.Begin(battle);
    }

    private async ValueTask ShowResult(BattleSystem.Instance battle)
    {
        if (BattlePanel is { } reference && await reference is { } panel)
            panel.End(battle);
    }

    /// <summary>
    /// Offers the gift for a won wave, even after a restart. The offer waits for the end of fights, for other pages to close, for
    /// the box with the income of an absence, for the story to be told, and for flying coins to arrive.
    /// </summary>
    private void OfferGift()
    {
        var isNothingShown = !IsCovered && Play is { IsLoaded: true } play && !SplashScreen.Instance.IsAlive()
            && play.IdleIncomeDlg?.GetObjectNoLoad() is not { IsHolding: true } && World?.Effects?.ResourceZoomer is not { Enabled: true };
        if (isNothingShown && World is { IsInFight: false } && !UINextStep.IsStoryEnding(World.MissionSystemV2)
            && World.BaseSegmentSystem?.BaseSegments.Find(static segment => segment.StoreContext is { OwedGifts: > 0 }) is { } owing
            && BaseBonusesRef?.ResolveObject() is { SceneObject.Active: false, Busy: null or { IsReady: true } } box)
            _ = box.InitialiseAndShow(owing);
    }
}
