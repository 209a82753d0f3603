using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>
/// Shows notices for new and complete missions, for challenges, and for the end of a wave. Notices are shown one after the other.
/// </summary>
public sealed class UIMissionsCompleteListener : UIPlayComponent
{
    /// <summary>The boxes for notices. Those that are null are replaced by the boxes of the HUD.</summary>
    public CrossSceneReference<DLG_InfoPanel>? DLG_MissionActivatedImportantBoxRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_MissionCompleteImportantBoxRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_MissionCompleteMinorBoxRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_ChallengeProgressBoxRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_ChallengeCompleteBoxRef;

    /// <summary>The icon for missions without one.</summary>
    public Sprite? DefaultIcon;

    public Sprite? BattleIcon;

    /// <summary>Seconds to read the news of a loss before dialogue begins.</summary>
    private const float LossSeconds = 2;

    private MissionSystemV2? _missions;
    private BattleSystem? _battles;
    private ChallengeSystem? _challenges;

    protected override void OnEnable() => RegisterOnWorld(RegisterWorld, true);

    protected override void OnDisable()
    {
        RegisterOnWorld(RegisterWorld, false);
        Follow(null);
    }

    private void RegisterWorld(World world, bool enable) => Follow(enable ? world : null);

    private void Follow(World? world)
    {
        _missions?.RegisterOnMissionComplete(NotifyComplete, false);
        _missions?.RegisterOnMissionActivated(NotifyActivated, false);
        if (_battles is not null)
            _battles.OnBattleComplete -= NotifyBattle;
        if (_challenges is not null)
            _challenges.OnChallengeProgress -= NotifyChallenge;
        _missions = world?.MissionSystemV2;
        _battles = world?.BattleSystem;
        _challenges = world?.ChallengeSystem;
        _missions?.RegisterOnMissionComplete(NotifyComplete, true);
        _missions?.RegisterOnMissionActivated(NotifyActivated, true);
        if (_battles is not null)
            _battles.OnBattleComplete += NotifyBattle;
        if (_challenges is not null)
            _challenges.OnChallengeProgress += NotifyChallenge;
    }

    private void NotifyActivated(MissionInstanceV2 instance, bool isActive)
    {
        if (isActive && Play is { IsLoaded: true, Configuration.DisableMissionNotifRef: <= 0 }
            && instance.Mission is { IsHidden: false, IsImportant: true, Display: var display })
            Show(DLG_MissionActivatedImportantBoxRef, PlayUI?.DLG_ItemInfoBoxTinyRef, "Mission Received", display.Name, display.Icon ?? DefaultIcon,
                begun: instance).Forget();
    }

    private void NotifyComplete(MissionInstanceV2 instance)
    {
        if (Play is not { IsLoaded: true, Configuration.DisableMissionNotifRef: <= 0 }
            || instance.Mission is not { IsHidden: false, Display: var display } mission)
            return;
        var (box, other) = mission.IsImportant
            ? (DLG_MissionCompleteImportantBoxRef, PlayUI?.DLG_ItemInfoBoxRef)
            : (DLG_MissionCompleteMinorBoxRef, PlayUI?.DLG_ItemInfoBoxTinyRef);
        Show(box, other, "Mission Complete", display.Name, display.Icon ?? DefaultIcon).Forget();
    }

    private void NotifyBattle(BattleSystem.Instance battle)
    {
        if (Play is not { IsLoaded: true } || battle.Segment?.Configuration.Name is not { } name)
            return;
        if (battle.Result == BattleSystem.Results.Failure)
            Run(TellLoss(name, battle.Level + 1));
        // After a won wave, the gift for the base says so already.
        else if (PlayUI?.BaseBonusesRef is null)
            Show(DLG_MissionCompleteMinorBoxRef, PlayUI?.DLG_ItemInfoBoxTinyRef, $"{name} held", "Nobody got through.", BattleIcon).Forget();
    }

    /// <summary>Announces a lost wave. Dialogue waits until then, and the announcement waits for an earlier one.</summary>
    private IEnumerator<Wait> TellLoss(string name, int wave)
    {
        using var news = new Busy(Busy.Id_Conversation);
        if (PlayUI?.SpecialRevealRef?.ResolveObject() is not { } band)
            yield break;
        while (band.IsActive)
            yield return Wait.Frame;
        band.BeginLoss(name, $"Wave {wave} got through", "Nothing is lost. Make the base stronger, and call them again.", BattleIcon);
        yield return Wait.Seconds(LossSeconds);
    }

    private void NotifyChallenge(Challenge challenge)
    {
        var box = challenge.IsComplete ? DLG_ChallengeCompleteBoxRef : DLG_ChallengeProgressBoxRef;
        if (Play is { IsLoaded: true })
        {
            var text = $"{challenge.Display.Name} x {challenge.CurrentTask}";
            Show(box, PlayUI?.DLG_ItemInfoBoxTinyRef, "Challenge Complete", text, challenge.Display.Icon ?? DefaultIcon, isPatient: true).Forget();
        }
    }

    /// <param name="isPatient">True to wait until the player may explore.</param>
    /// <param name="begun">
    /// The mission that has begun. The notice is dropped when that is complete before the notice is shown.
    /// </param>
    private async ValueTask Show(
        CrossSceneReference<DLG_InfoPanel>? reference, CrossSceneReference<DLG_InfoPanel>? other, string title, string text, Sprite? icon,
        bool isPatient = false, MissionInstanceV2? begun = null)
    {
        var box = reference is null ? null : await reference;
        if (box is null && other is not null)
            box = await other;
        if (box.IsAlive() && this.IsAlive())
            Run(TakeTurn(box, title, text, icon, isPatient, begun));
    }

    private IEnumerator<Wait> TakeTurn(DLG_InfoPanel box, string title, string text, Sprite? icon, bool isPatient, MissionInstanceV2? begun)
    {
        // During the first missions, the player gets no notices for challenges, so that he has one thing to read at a time.
        while (isPatient && _missions?.GetHasStartedExploring() == false)
            yield return Wait.Frame;
        // A mission may begin in the same frame in which another one ends. The notice for the end comes first.
        if (begun is not null)
            yield return Wait.Frame;
        Run(box.ShowWhenFree(title, text, icon, () => begun?.GetIsComplete() != true));
    }
}
